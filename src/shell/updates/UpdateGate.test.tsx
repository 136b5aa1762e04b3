import { render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';

import { control, trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { useUpdateGate } from '../../core/app/updateState';
import { applicationInfo } from '../../device/applicationInfo';
import { writeCachedForceUpdate } from './forceUpdateRule';
import { UpdateGate } from './UpdateGate';

const packageName = 'com.tavorina.movieslumora';

function App() {
  return <Text>{`The app, ${useUpdateGate().mode}`}</Text>;
}

const open = () =>
  render(
    <InApp>
      <UpdateGate ready>
        <App />
      </UpdateGate>
    </InApp>,
  );

beforeEach(() => Object.assign(applicationInfo, { packageName, versionCode: '7' }));
afterEach(() => writeCachedForceUpdate(packageName, null));

test('a forced update takes the place of the app; a warning leaves it open', async () => {
  await control('/force-update', { mode: 'force', title: 'Time for a new version' });
  open();
  expect(await screen.findByText('Time for a new version')).toBeOnTheScreen();
  expect(screen.queryByText(/The app/)).toBeNull();
  screen.unmount();

  await control('/force-update', { mode: 'warn' });
  open();
  expect(await screen.findByText('The app, warn')).toBeOnTheScreen();
});

test('a known force holds from the first frame, but nobody is locked out while the server is away', async () => {
  await trouble({ kind: 'broken', path: '/app/force-update', times: 9 });
  const rule = {
    mode: 'force',
    url: null,
    forceAt: null,
    title: 'Stored',
    body: null,
    button: null,
    dismiss: null,
    message: null,
  } as const;
  writeCachedForceUpdate(packageName, { response: rule, versionCode: 7 });
  open();
  expect(screen.getByText('Stored')).toBeOnTheScreen();
  screen.unmount();

  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Network request failed'));
  open();
  expect(screen.getByText('Stored')).toBeOnTheScreen();
  await waitFor(() => expect(screen.getByText('The app, none')).toBeOnTheScreen());
});
