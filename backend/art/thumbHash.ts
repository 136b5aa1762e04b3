/** A picture's colours in some 20 bytes, in the ThumbHash format, for a picture that has only bands of colour. */
export function thumbHashOf(
  bands: readonly string[],
  { width, height }: { width: number; height: number },
): string {
  const rows = bands.length * 3;
  // Three rows for each band, and columns to match the picture's shape: 4 bands at 300 by 200 give
  // 12 rows and 18 columns.
  const columns = Math.max(1, Math.round((rows * width) / height));
  const pixels = Array.from({ length: rows * columns }, (_, i) => {
    const colour = bands[Math.floor(i / columns / 3)] ?? '#808080';
    // Needs colours written as # and six hex digits; a shorter form would yield NaN.
    return [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16) / 255);
  });
  const channel = (of: (r: number, g: number, b: number) => number) =>
    pixels.map(([r = 0, g = 0, b = 0]) => of(r, g, b));

  const longer = Math.max(width, height);
  const nx = Math.max(1, Math.round((7 * width) / longer));
  const ny = Math.max(1, Math.round((7 * height) / longer));
  const isLandscape = width > height;
  const light = waves(
    channel((r, g, b) => (r + g + b) / 3),
    columns,
    rows,
    Math.max(3, nx),
    Math.max(3, ny),
  );
  const yellow = waves(
    channel((r, g, b) => (r + g) / 2 - b),
    columns,
    rows,
    3,
    3,
  );
  const red = waves(
    channel((r, g) => r - g),
    columns,
    rows,
    3,
    3,
  );

  // Packs 6, 6, 6 and 5 bits. Bit 23 stays 0, which tells a ThumbHash reader that there is no
  // alpha.
  const colours =
    Math.round(63 * light.mean) |
    (Math.round(31.5 + 31.5 * yellow.mean) << 6) |
    (Math.round(31.5 + 31.5 * red.mean) << 12) |
    (Math.round(31 * light.scale) << 18);
  const form =
    (isLandscape ? ny : nx) |
    (Math.round(63 * yellow.scale) << 3) |
    (Math.round(63 * red.scale) << 9) |
    (isLandscape ? 1 << 15 : 0);
  const halves = [...light.parts, ...yellow.parts, ...red.parts].map((part) => Math.round(15 * part));
  const bytes = [colours & 255, (colours >> 8) & 255, colours >> 16, form & 255, form >> 8];
  // Two 4-bit values share a byte, the first in the low half; an odd one out is paired with 0. At
  // 300 by 200 that is 22 + 5 + 5 values in 16 bytes, 21 with the header.
  for (let i = 0; i < halves.length; i += 2) bytes.push((halves[i] ?? 0) | ((halves[i + 1] ?? 0) << 4));
  return Buffer.from(bytes).toString('base64');
}

/** The mean of a channel and the strength of its slowest waves, each from 0 to 1 around a half. */
function waves(values: number[], columns: number, rows: number, nx: number, ny: number) {
  const found: number[] = [];
  for (let cy = 0; cy < ny; cy += 1) {
    // Keeps only the slow corner of the grid: 3 by 3 leaves 6 waves. The first, with cx and cy 0,
    // is the plain mean.
    for (let cx = 0; cx * ny < nx * (ny - cy); cx += 1) {
      const sum = values.reduce((total, value, i) => {
        const x = Math.cos((Math.PI / columns) * cx * ((i % columns) + 0.5));
        const y = Math.cos((Math.PI / rows) * cy * (Math.floor(i / columns) + 0.5));
        return total + value * x * y;
      }, 0);
      found.push(sum / values.length);
    }
  }
  const [mean = 0, ...rest] = found;
  const scale = Math.max(...rest.map(Math.abs));
  // The strongest wave lands on 0 or 1 and no wave on 0.5: with scale 0.2, a part of -0.1 gives
  // 0.25. The test avoids dividing by a scale of 0.
  return { mean, scale, parts: rest.map((part) => (scale > 0 ? 0.5 + (0.5 / scale) * part : 0)) };
}
