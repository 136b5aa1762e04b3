/** A piece of a picture's file. */
type Piece = { end: number; tells: boolean };

const JPEG = [0xff, 0xd8];
const PNG = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a];

/** What a JPEG needs to look right: its kind, its colours. The other segments for applications, and comments, tell. */
const JPEG_LOOKS = new Set([0xe0, 0xe2, 0xee]);
const START_OF_PIXELS = 0xda;
const PNG_TELLS = new Set(['eXIf', 'tEXt', 'zTXt', 'iTXt', 'tIME']);

/**
 * The same picture without the camera, the time and the place, which Android's picker copies into its own file. A file
 * that is neither JPEG nor PNG comes back as it is: the picker writes no others.
 */
export function withoutMetadata(file: Uint8Array): Uint8Array {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);

  const segment = (at: number): Piece | null => {
    if (at + 4 > file.length) return null;
    const kind = view.getUint8(at + 1);
    if (kind === START_OF_PIXELS) return null;
    const tells = kind === 0xfe || (kind >= 0xe0 && kind <= 0xef && !JPEG_LOOKS.has(kind));
    return { end: at + 2 + view.getUint16(at + 2), tells };
  };
  const chunk = (at: number): Piece | null => {
    if (at + 12 > file.length) return null;
    const kind = String.fromCharCode(...file.subarray(at + 4, at + 8));
    return { end: at + 12 + view.getUint32(at), tells: PNG_TELLS.has(kind) };
  };

  const beginsWith = (bytes: readonly number[]) => bytes.every((byte, at) => file[at] === byte);
  if (beginsWith(JPEG)) return withoutPieces(file, JPEG.length, segment);
  return beginsWith(PNG) ? withoutPieces(file, PNG.length, chunk) : file;
}

/** Drops the pieces that tell; what follows the last piece stays. */
function withoutPieces(file: Uint8Array, start: number, pieceAt: (at: number) => Piece | null): Uint8Array {
  const kept = new Uint8Array(file.length);
  let length = 0;
  const keep = (from: number, to?: number) => {
    const part = file.subarray(from, to);
    kept.set(part, length);
    length += part.length;
  };

  keep(0, start);
  let at = start;
  for (let piece = pieceAt(at); piece; piece = pieceAt(at)) {
    if (!piece.tells) keep(at, piece.end);
    at = piece.end;
  }
  keep(at);
  return kept.subarray(0, length);
}
