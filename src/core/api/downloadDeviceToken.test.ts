import { getPlaybackDeviceId } from './deviceIdentity';
import {
  discardDownloadDeviceToken,
  getDownloadDeviceToken,
  readDownloadDeviceToken,
} from './downloadDeviceToken';

const bodies = () => jest.mocked(fetch).mock.calls.map(([, init]) => init?.body);

beforeEach(discardDownloadDeviceToken);

test('callers at once share one token, which then names the device', async () => {
  const deviceId = await getPlaybackDeviceId();
  const [token, same] = await Promise.all([getDownloadDeviceToken(), getDownloadDeviceToken()]);
  expect(token).toMatch(/_/);
  expect(same).toBe(token);
  expect(await readDownloadDeviceToken()).toBe(token);
  expect(await getPlaybackDeviceId()).toBe(deviceId);
  expect(bodies()).toEqual([JSON.stringify({ supersedesDeviceId: deviceId })]);
});

test('a device without a name asks without a body', async () => {
  expect(await readDownloadDeviceToken()).toBeNull();
  expect(await getDownloadDeviceToken()).toMatch(/_/);
  expect(bodies()).toEqual([undefined]);
});

test('an unsigned answer is no token', async () => {
  jest.mocked(fetch).mockResolvedValueOnce(new Response('{"deviceToken":"unsigned-token"}'));
  expect(await getDownloadDeviceToken()).toBeNull();
  expect(await readDownloadDeviceToken()).toBeNull();
});
