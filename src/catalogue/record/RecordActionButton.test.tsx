import { fireEvent, render, screen } from '@testing-library/react-native';

import { InApp } from '../../../tools/jest/inApp';
import { ShareIcon } from '../../design/icons';
import * as accessibility from '../../device/accessibility';
import { RecordActionButton } from './RecordActionButton';

test.each([
  ['spins', false],
  ['keeps its icon where motion is unwanted', true],
])('a busy button takes no press and %s', async (_, reduceMotion) => {
  jest.spyOn(accessibility.reducedMotion, 'read').mockResolvedValue(reduceMotion);
  const onPress = jest.fn();
  render(<RecordActionButton variant="primary" label="Download" icon={ShareIcon} busy onPress={onPress} />, {
    wrapper: InApp,
  });
  const button = await screen.findByRole('button', { name: 'Download', busy: true, disabled: true });
  fireEvent.press(button);
  expect(onPress).not.toHaveBeenCalled();
  expect(screen.UNSAFE_queryAllByType(ShareIcon)).toHaveLength(reduceMotion ? 1 : 0);
});
