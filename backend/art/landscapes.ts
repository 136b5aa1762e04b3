import type { Title } from '../data/model';
import { randomFor } from '../data/random';
import { tonesOf } from './colours';
import { blockLetters, fitted, type FontName } from './lettering';
import { sceneOf, sceneOfEpisode } from './scenes';
import { rect, svg } from './shapes';

const W = 1600;
const H = 900;

function sceneryOf(title: Title): string {
  const tones = tonesOf(title.palette);
  return sceneOf(title)({ w: W, h: H, tones, random: randomFor(title.key) });
}

/** Wide and without letters: screens lay their own over it. */
export function backdropOf(title: Title): string {
  return svg(W, H, sceneryOf(title));
}

const FONTS: readonly FontName[] = ['abril', 'bebas', 'cinzel', 'limelight', 'playfair', 'righteous'];

const fontOf = ({ key }: Title) => randomFor(`lettering of ${key}`).pick(FONTS);

export function titledBackdropOf(title: Title): string {
  const tones = tonesOf(title.palette);
  const block = fitted(title.title, fontOf(title), { width: 1240, height: 190 }, { maxSize: 170 });
  const shade =
    `<defs><linearGradient id="shade" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${tones.ink}" stop-opacity="0"/>` +
    `<stop offset="0.55" stop-color="${tones.ink}" stop-opacity="0.82"/><stop offset="1" stop-color="${tones.ink}"/></linearGradient></defs>`;
  const letters = blockLetters(block, W / 2, 836 - block.height, tones.paper, 'middle');
  return svg(W, H, sceneryOf(title) + shade + rect(0, 380, W, 520, 'url(#shade)') + letters);
}

/** The title's letters alone, for dark ground. */
export function logoOf(title: Title): string {
  const { paper } = tonesOf(title.palette);
  const block = fitted(title.title, fontOf(title), { width: 780, height: 300 });
  return svg(800, 320, blockLetters(block, 400, (320 - block.height) / 2, paper, 'middle'));
}

/** A moment of an episode: another view in the colours of its series. */
export function stillOf(series: Title, episode: { ref: string; title: string }): string {
  const random = randomFor(episode.ref);
  const tones = tonesOf(random.chance(0.5) ? series.palette : [...series.palette].reverse());
  const drawn = sceneOfEpisode(episode, series.genres)({ w: W, h: H, tones, random });
  const zoom = random.between(1, 1.35);
  const x = -random.between(0, W * (zoom - 1));
  const y = -random.between(0, H * (zoom - 1));
  return svg(
    W,
    H,
    `<g transform="translate(${x.toFixed(0)} ${y.toFixed(0)}) scale(${zoom.toFixed(2)})">${drawn}</g>`,
  );
}
