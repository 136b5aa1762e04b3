import type { PickedImage } from '../../../device/imagePicker';
import { AVATAR_MAX_BYTES, avatarFileProblem, downscaleForAvatar } from './avatarFile';

jest.mock('expo-image-manipulator', () => ({
  SaveFormat: { JPEG: 'jpeg' },
  ImageManipulator: {
    manipulate: (uri: string) => ({
      resize: ({ width = 0, height = 0 }) => ({
        renderAsync: async () => ({ saveAsync: async () => ({ uri: `${uri}-small`, width, height }) }),
      }),
    }),
  },
}));

const image: PickedImage = { uri: 'file:///a', width: 10, height: 10, mimeType: 'image/png', fileSize: 9 };

test.each([
  ['a capital type', { mimeType: 'IMAGE/JPG' }, null],
  ['no type: the backend judges', { mimeType: null }, null],
  ['a moving picture', { mimeType: 'image/gif' }, 'settings.profile.avatar.invalidType'],
  ['the largest file', { fileSize: AVATAR_MAX_BYTES }, null],
  ['one byte more', { fileSize: AVATAR_MAX_BYTES + 1 }, 'settings.profile.avatar.tooLarge'],
])('%s', (_, change, problem) => {
  expect(avatarFileProblem({ ...image, ...change })).toBe(problem);
});

test('a photo from a camera goes up small, as what it then is', async () => {
  const photo = { ...image, width: 3000, height: 4000, fileName: 'me.at.sea.png' };
  expect(await downscaleForAvatar(photo)).toMatchObject({
    uri: 'file:///a-small',
    height: 1024,
    mimeType: 'image/jpeg',
    fileName: 'me.at.sea.jpg',
    fileSize: null,
  });
  const fits = { ...image, width: 1024, height: 1024 };
  expect(await downscaleForAvatar(fits)).toBe(fits);
});
