import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { asMember } from '../../../../tools/jest/asMember';
import { signIn } from '../../../../tools/jest/session';
import { getProfile } from '../../../auth/account/profile';
import { ProfileScreen } from './ProfileScreen';

test('two open copies of the page never undo each other', async () => {
  const wrapper = asMember(await signIn());
  render(
    <>
      <ProfileScreen locale="en" topInset={0} />
      <ProfileScreen locale="en" topInset={0} />
    </>,
    { wrapper },
  );
  const save = async (copy: number, label: string, name: string) => {
    await waitFor(() => expect(screen.getAllByLabelText(label)).toHaveLength(2));
    fireEvent.changeText(screen.getAllByLabelText(label)[copy]!, name);
    fireEvent.press(screen.getAllByTestId('profile-save')[copy]!);
    await waitFor(async () => expect(JSON.stringify(await getProfile({}))).toContain(name));
  };
  await save(1, 'Display name', 'Ada of the North');
  await save(0, 'First name', 'Adelaide');
  expect(await getProfile({})).toMatchObject({
    profile: { displayName: 'Ada of the North', firstName: 'Adelaide' },
  });
});
