/** Draws the app's icons from the brand mark: `node tools/draw-icons.mjs` after a change of the SVG. */
import { chromium } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { findChromium, root } from './workshop.mjs';

const folder = join(root, 'assets/images');
const mark = readFileSync(join(folder, 'brand-mark.svg'), 'utf8');
const white = '#mark path { stroke: #fff } #mark path + path { fill: #fff }';

/** `part`: how much of the picture's width the mark takes; Android cuts an adaptive icon down to its middle. */
const pictures = [
  { file: 'brand-mark.png', size: 256, part: 1 },
  { file: 'icon.png', size: 1024, part: 0.62, background: '#0b1120' },
  { file: 'icon-foreground.png', size: 1024, part: 0.42 },
  { file: 'icon-monochrome.png', size: 1024, part: 0.42, css: white },
  { file: 'notification.png', size: 96, part: 1.1, css: white },
  { file: 'favicon.png', size: 64, part: 0.8, background: '#09090b; border-radius: 14px' },
];

const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
for (const { file, size, part, background = 'none', css = '' } of pictures) {
  await page.setViewportSize({ width: size, height: size });
  await page.setContent(`
    <style>
      body { margin: 0; height: 100vh; display: grid; place-content: center; background: ${background} }
      #mark { width: ${part * 100}vw } ${css}
    </style>
    <div id="mark">${mark}</div>`);
  await page.screenshot({ path: join(folder, file), omitBackground: true });
}
await browser.close();
