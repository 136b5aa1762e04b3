/**
 * `npm run bench`: how fast the app is in the browser, as a ratio to a bare page of the same framework on the same
 * machine. 1.0 is as fast as that page, 2.0 takes twice as long.
 */
import { createRequire } from 'node:module';
import { join } from 'node:path';

import {
  ensureChromium,
  ensurePackages,
  ensureWebBuild,
  exportApp,
  root,
  step,
  webBuild,
} from '../workshop.mjs';

const ROUNDS = 5;
const CARDS = 500;
const PAGES = 100;
const LONG_FRAME_MS = 50;

const APP = {
  list: '/en',
  card: '[data-testid^="home-title-row-"]',
  picture: '[data-testid^="home-title-row-"] img',
  title: '[data-testid="record-skeleton"], [data-testid="record-scroll"]',
  scroller: '[data-testid="home-list"]',
};
const BARE = {
  list: '/',
  card: '[data-testid="card"]',
  picture: '[data-testid="card"] img',
  title: '[data-testid="title"]',
  scroller: '[data-testid="list"]',
};

const require = createRequire(import.meta.url);

await ensurePackages();
require('tsx/cjs');
const executablePath = await ensureChromium();
if (!executablePath) throw new Error('The bench needs Chromium: install it, or name it in CHROMIUM_PATH');
await ensureWebBuild();
const bareBuild = join(root, 'build/bare');
const built = await step('Building the bare page', () =>
  exportApp('web', bareBuild, { project: join(root, 'tools/bench/bare') }),
);
if (!built.ok) throw new Error(built.output);

const { startServer } = require('../../backend/server.ts');
const { webApp } = require('../../backend/webApp.ts');
const { chromium } = require('@playwright/test');

const servers = await Promise.all(
  [webBuild, bareBuild].map((folder, index) => startServer({ port: 4300 + index * 10, app: webApp(folder) })),
);
const browser = await chromium.launch({
  executablePath,
  args: ['--disable-quic', '--no-first-run', '--disable-background-networking'],
});

const sides = [
  { ...APP, origin: servers[0].url },
  { ...BARE, origin: servers[1].url },
];
const speed = [
  'first start to the first card, ms',
  'later start to the first card, ms',
  'press on a card to its page, ms',
];

try {
  const figures = await step('Measuring starts and presses', async () => {
    const rounds = [];
    // In turns, so that a busy moment of the machine meets both.
    for (let round = 0; round < ROUNDS; round += 1) {
      for (const side of sides) rounds.push({ side, times: await startTwice(side) });
    }
    const of = (side, at) =>
      median(rounds.filter((round) => round.side === side).map(({ times }) => times[at]));
    return speed.map((name, at) => [name, ...sides.map((side) => of(side, at))]);
  });
  const late = [];
  await step(`Scrolling past ${CARDS} cards`, async () => {
    for (const side of sides) late.push(await inList(side, flick));
  });
  const memory = await step(`Opening ${PAGES} pages`, () => inList(sides[0], heapOverPages));
  const bytes = await Promise.all(sides.map((side) => inList(side, bundleBytes)));

  console.log('\nThe app against the bare page:');
  for (const [name, app, bare] of [
    ...figures,
    ['late frames while scrolling, ‰', ...late],
    [`memory after ${PAGES} pages to before, MB`, ...memory],
    ['first bundle, KB compressed', ...bytes.map((size) => size / 1024)],
  ]) {
    const ratio = bare > 0 ? (app / bare).toFixed(2) : '–';
    console.log(`${name.padEnd(42)}${ratio.padStart(6)}   (${round(app)} to ${round(bare)})`);
  }
} finally {
  await browser.close();
  for (const server of servers) server.stop();
}

/** A start on a new phone, one on the same phone later, and a press on its first card. */
async function startTwice(side) {
  const context = await phone();
  const first = await open(context, side);
  await first.tab.close();
  const later = await open(context, side);
  const pressed = await pressCard(later.tab, side);
  await context.close();
  return [first.shownAfter, later.shownAfter, pressed];
}

async function inList(side, measure) {
  const context = await phone();
  const { tab } = await open(context, side);
  const result = await measure(tab, side);
  await context.close();
  return result;
}

function phone() {
  return browser.newContext({ viewport: { width: 412, height: 892 }, locale: 'en-GB' });
}

async function open(context, { origin, list, picture }) {
  const tab = await context.newPage();
  await tab.goto(origin + list, { waitUntil: 'commit' });
  const shownAfter = await tab.evaluate(
    (selector) =>
      new Promise((resolve) => {
        const look = () => {
          const image = document.querySelector(selector);
          if (image?.complete && image.naturalWidth > 0) resolve(performance.now());
          else requestAnimationFrame(look);
        };
        look();
      }),
    picture,
  );
  return { tab, shownAfter };
}

function bundleBytes(tab) {
  return tab.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .filter(({ initiatorType, name }) => initiatorType === 'script' && name.includes('/_expo/'))
      .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0),
  );
}

/** From the press to the frame in which the page's first part stands. */
async function pressCard(tab, { card, title }) {
  const opened = tab.evaluate(
    (selector) =>
      new Promise((resolve) => {
        const look = (pressed) => {
          if (document.querySelector(selector)) resolve(performance.now() - pressed);
          else requestAnimationFrame(() => look(pressed));
        };
        addEventListener('click', () => look(performance.now()), { capture: true, once: true });
      }),
    title,
  );
  await tab.locator(card).first().click();
  return opened;
}

/** Scrolls as a thumb does, in bursts, past so many cards, and tells how many of a thousand frames came late. */
function flick(tab, { scroller, card }) {
  return tab.evaluate(
    async ([scrollerSelector, cardSelector, cards, longMs]) => {
      const outer = document.querySelector(scrollerSelector);
      const inner = [outer, ...outer.querySelectorAll('*')].find(
        (element) =>
          element.scrollHeight > element.clientHeight + 50 &&
          getComputedStyle(element).overflowY !== 'visible',
      );
      const { height } = document.querySelector(cardSelector).getBoundingClientRect();
      const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
      let late = 0;
      let frames = 0;
      let travelled = 0;
      let last = performance.now();
      let idle = 0;
      while (travelled < cards * height && idle < 300) {
        const before = inner.scrollTop;
        inner.scrollTop += 60;
        idle = inner.scrollTop === before ? idle + 1 : 0;
        travelled += inner.scrollTop - before;
        const now = await frame();
        frames += 1;
        if (now - last > longMs) late += 1;
        last = now;
      }
      return (1000 * late) / frames;
    },
    [scroller, card, CARDS, LONG_FRAME_MS],
  );
}

/** After many opened and closed pages, and before. */
async function heapOverPages(tab, page) {
  await tab.waitForTimeout(500);
  const visit = async () => {
    await pressCard(tab, page);
    await tab.waitForTimeout(60);
    await tab.goBack();
    await tab.waitForSelector(page.card, { state: 'visible' });
    // A second press within a moment counts as the first one's echo.
    await tab.waitForTimeout(800);
  };
  for (let warm = 0; warm < 5; warm += 1) await visit();
  const before = await heap(tab);
  for (let count = 0; count < PAGES; count += 1) await visit();
  return [await heap(tab), before];
}

async function heap(tab) {
  const session = await tab.context().newCDPSession(tab);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize / 2 ** 20;
}

function median(values) {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];
}

function round(value) {
  return value < 10 ? Number(value.toFixed(1)) : Math.round(value);
}
