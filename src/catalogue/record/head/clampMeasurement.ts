/** How a text breaks into lines at one width, and how much its last visible line gives up for the toggle. */
export type ClampMeasurement = {
  key: string;
  lines: readonly string[];
  cut: number;
  /** The clamped text is known to fit, or can't be cut any further. */
  settled: boolean;
};

const CUT_STEP = 4;
const MAX_SETTLED = 300;

/** Oldest first. */
const settled = new Map<string, ClampMeasurement>();

export function resetSynopsisClampCache(): void {
  settled.clear();
}

export function settledMeasurement(key: string): ClampMeasurement | null {
  return settled.get(key) ?? null;
}

function remembered(measurement: ClampMeasurement): ClampMeasurement {
  if (!measurement.settled) return measurement;
  settled.delete(measurement.key);
  settled.set(measurement.key, measurement);
  const [oldest] = settled.keys();
  if (settled.size > MAX_SETTLED && oldest !== undefined) settled.delete(oldest);
  return measurement;
}

export function firstMeasurement(
  key: string,
  lines: readonly string[],
  limit: number,
  toggle: string,
): ClampMeasurement {
  return remembered({ key, lines, cut: toggle.length + CUT_STEP, settled: lines.length <= limit });
}

/** The next measurement after the clamped text was laid out in `taken` lines. */
export function fittedMeasurement(before: ClampMeasurement, taken: number, limit: number): ClampMeasurement {
  const canGiveMore = before.cut < lastLine(before, limit).length;
  return taken > limit && canGiveMore
    ? { ...before, cut: before.cut + CUT_STEP }
    : remembered({ ...before, settled: true });
}

const lastLine = ({ lines }: ClampMeasurement, limit: number) => (lines[limit - 1] ?? '').trimEnd();

/** What stays of the text in front of the ellipsis. */
export function clampedText(text: string, measurement: ClampMeasurement, limit: number): string {
  const last = lastLine(measurement, limit);
  const tail = last.slice(0, Math.max(0, last.length - measurement.cut)).trimEnd();
  return headOf(text, measurement.lines, limit - 1) + tail;
}

/** The part of the text that its first lines cover, with its own spaces and breaks. */
export function headOf(text: string, lines: readonly string[], count: number): string {
  const first = lines.slice(0, count);
  let position = 0;
  for (const line of first.map((laidOut) => laidOut.trim())) {
    const start = text.indexOf(line, position);
    if (start < 0) return first.join('');
    position = Math.max(position, start + line.length);
  }
  while (/\s/.test(text.charAt(position))) position += 1;
  return text.slice(0, position);
}
