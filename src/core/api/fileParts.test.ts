import { asWritten } from '../../device/imagePicker';
import { appendFileParts, imageUploadPart } from './fileParts';

const picked = (mimeType?: string, fileName?: string) => ({
  uri: 'file:///cache/picked',
  width: 1,
  height: 1,
  mimeType,
  fileName,
});

test.each([
  ['a PNG stays one', picked('image/png', 'Map.png'), 'Map.png image/png'],
  ['all else is written as a JPEG', picked('image/webp', 'Map.old.webp'), 'Map.old.jpg image/jpeg'],
  ['a JPEG under a name of its own', picked('image/JPG', 'IMG_1'), 'IMG_1 image/jpeg'],
  ['no name', picked('image/gif'), 'photo-1.jpg image/jpeg'],
  ['neither name nor type', picked(), 'photo-1.jpg image/jpeg'],
])('a picked image goes up as what it is: %s', (_, image, expected) => {
  const { name, type } = imageUploadPart(asWritten(image), 'photo-1');
  expect(`${name} ${type}`).toBe(expected);
});

test('files keep their order under one field', () => {
  const parts = ['a', 'b', 'c'].map((name) => imageUploadPart(picked('image/png', name), 'photo'));
  const form = appendFileParts(new FormData(), 'files', parts);
  expect(form.getAll('files').map((file) => file instanceof File && file.name)).toEqual(['a', 'b', 'c']);
});
