import { withoutMetadata } from './withoutMetadata';

const bytes = (...parts: (string | readonly number[] | Uint8Array)[]) =>
  Buffer.concat(parts.map((part) => Buffer.from(part as string, 'latin1')));
const segment = (kind: number, text: string) => bytes([0xff, kind, 0, text.length + 2], text);
const chunk = (kind: string, text: string) => bytes([0, 0, 0, text.length], kind, text, 'crc.');

test.each([
  [
    'a JPEG',
    [0xff, 0xd8],
    [segment(0xe0, 'JFIF'), segment(0xe2, 'colours'), segment(0xdb, 'tables'), segment(0xda, 'scan')],
    [segment(0xe1, 'Exif: place'), segment(0xed, 'who'), segment(0xfe, 'when')],
    // Pixels that look like a segment.
    segment(0xe1, 'pixels'),
  ],
  [
    'a PNG',
    [0x89, ...bytes('PNG\r\n\x1a\n')],
    [chunk('IHDR', 'size'), chunk('iCCP', 'colours'), chunk('IDAT', 'pixels'), chunk('IEND', '')],
    [chunk('eXIf', 'place'), chunk('tEXt', 'who'), chunk('tIME', 'when')],
    bytes(''),
  ],
])('%s keeps its looks and tells nothing else', (_, start, looks, tales, rest) => {
  const told = bytes(start, ...tales, ...looks, rest);
  expect(Buffer.from(withoutMetadata(told))).toEqual(bytes(start, ...looks, rest));
});

test('what is no picture, or a broken one, goes as it is', () => {
  for (const file of [bytes('GIF89a'), bytes([0xff, 0xd8, 0xff]), bytes('')]) {
    expect(Buffer.from(withoutMetadata(file))).toEqual(file);
  }
});
