type Rgb = readonly [number, number, number];

const rgb = (hex: string): Rgb => [
  parseInt(hex.slice(1, 3), 16),
  parseInt(hex.slice(3, 5), 16),
  parseInt(hex.slice(5, 7), 16),
];

const hex = (colour: readonly number[]) =>
  `#${colour.map((part) => Math.round(part).toString(16).padStart(2, '0')).join('')}`;

/** `share` of the way from `a` to `b`. */
export function mix(a: string, b: string, share: number): string {
  const to = rgb(b);
  return hex(rgb(a).map((part, i) => part + ((to[i] ?? part) - part) * share));
}

/** From 0 (black) to 1 (white), as the eye sees it. */
export function lightness(colour: string): number {
  const [r, g, b] = rgb(colour);
  return (0.299 * r + 0.587 * g + 0.114 * b) / 255;
}

const vividness = (colour: string) => Math.max(...rgb(colour)) - Math.min(...rgb(colour));

/** A picture's colours by what they are for. From far to near, things leave the colour of the sky. */
export type Tones = {
  skyTop: string;
  skyLow: string;
  /** Sun, moon, lamps. */
  glow: string;
  far: string;
  mid: string;
  near: string;
  accent: string;
  ink: string;
  paper: string;
  isDark: boolean;
};

/** The first colour of a palette is its ground. */
export function tonesOf(palette: readonly string[]): Tones {
  const [ground = '#222222'] = palette;
  const byLight = [...palette].sort((a, b) => lightness(a) - lightness(b));
  const dark = byLight[0] ?? ground;
  const light = byLight.at(-1) ?? ground;
  const accent = [...palette].sort((a, b) => vividness(b) - vividness(a))[0] ?? light;
  const other = palette.find((colour) => colour !== accent && colour !== ground) ?? accent;
  const ink = mix(dark, '#000000', 0.45);
  const paper = mix(light, '#ffffff', 0.35);
  if (lightness(ground) < 0.3) {
    const warm = mix(ground, accent === ground ? other : accent, 0.5);
    return {
      skyTop: mix(ground, '#000000', 0.3),
      skyLow: warm,
      glow: light,
      far: mix(warm, ground, 0.45),
      mid: mix(warm, ground, 0.8),
      near: ink,
      accent: lightness(accent) < 0.25 ? light : accent,
      ink,
      paper,
      isDark: true,
    };
  }
  const pale = mix(ground, '#ffffff', lightness(ground) > 0.62 ? 0.4 : 0.28);
  return {
    skyTop: ground,
    skyLow: pale,
    glow: accent === ground ? paper : accent,
    far: mix(ground, dark, 0.28),
    mid: mix(ground, dark, 0.62),
    near: mix(dark, '#000000', 0.2),
    accent: accent === ground ? other : accent,
    ink,
    paper,
    isDark: false,
  };
}
