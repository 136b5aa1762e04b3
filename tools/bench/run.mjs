/**
 * `npm run bench`: how fast the app is in the browser, as a ratio to a bare page of the same framework on the same
 * machine. 1.0 is as fast as that page, 2.0 takes twice as long.
 */
import { readdirSync, statSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';

import {
  ensureChromium,
  ensurePackages,
  ensureWebBuild,
  exportApp,
  exportBytecode,
  root,
  step,
  webBuild,
} from '../workshop.mjs';

const ROUNDS = 9;
const SCROLL_ROUNDS = 3;
/** Past some 500 titles of home, and as far on the bare page. */
const SCROLL_PX = 36_000;
/** How much slower than this machine's a middling phone's processor is. */
const PHONE_SLOWDOWN = 4;
const PAGES = 100;
/** Until then the machine code of the title page is still being made, which looks like growth. */
const WARM_PAGES = 25;
const LONG_FRAME_MS = 50;
/** After that a person presses who has looked at the page first; what waited for a quiet moment has run. */
const REST_MS = 1500;
/** What a press or a letter sets off has ended by then. */
const SETTLED_MS = 1000;

const APP = {
  list: '/en',
  search: '/en/search',
  card: '[data-testid^="home-title-row-"]',
  picture: '[data-testid^="home-title-row-"] img',
  title: '[data-testid="record-skeleton"], [data-testid="record-scroll"]',
  scroller: '[data-testid="home-list"]',
};
const BARE = {
  list: '/',
  search: '/search',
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
const bareProject = join(root, 'tools/bench/bare');
const built = await step('Building the bare page', () => exportApp(bareBuild, bareProject));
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
  'the same after a rest, ms',
  'work for a letter typed in search, ms',
];

try {
  const figures = await step('Measuring starts and presses', async () => {
    const rounds = [];
    // In turns, so that a busy moment of the machine meets both.
    for (let round = 0; round < ROUNDS; round += 1) {
      for (const side of sides) {
        rounds.push({ side, times: [...(await startsAndPresses(side)), await workForLetter(side)] });
      }
    }
    const of = (side, at) =>
      median(rounds.filter((round) => round.side === side).map(({ times }) => times[at]));
    return speed.map((name, at) => [name, ...sides.map((side) => of(side, at))]);
  });
  const tabs = await step('Opening tabs', async () => {
    const works = { Explore: [], Forum: [] };
    for (let round = 0; round < ROUNDS; round += 1) {
      for (const name of Object.keys(works)) works[name].push(await workForTab(name));
    }
    return Object.values(works).map(median);
  });
  const scrolled = await step('Scrolling', async () => {
    // The stand-in catalogue's own titles would end on the way.
    await fetch(`${sides[0].origin}/__control/catalogue`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ extraTitles: 2000 }),
    });
    const ways = [1, PHONE_SLOWDOWN].flatMap((slowdown) =>
      sides.map((side) => ({ side, slowdown, rounds: [] })),
    );
    for (let round = 0; round < SCROLL_ROUNDS; round += 1) {
      for (const { side, slowdown, rounds } of ways) {
        rounds.push(await inList(side, (tab) => flick(tab, side, slowdown)));
      }
    }
    const of = (rounds, what) => median(rounds.map((round) => round[what]));
    return ways.map(({ rounds }) => ({ mean: of(rounds, 'mean'), late: of(rounds, 'late') }));
  });
  const [app, bare, slowApp, slowBare] = scrolled;
  const memory = await step(`Opening ${PAGES} pages`, () => inList(sides[0], heapOverPages));
  const bytes = await Promise.all(sides.map((side) => inList(side, bundleBytes)));
  const bytecode = await step('Building for Android', async () => [
    await bytecodeBytes('app', root),
    await bytecodeBytes('bare', bareProject),
  ]);

  console.log('\nThe app against the bare page:');
  for (const [name, ofApp, ofBare] of [
    ...figures,
    ['work to open Explore first, to the forum, ms', ...tabs],
    ['a frame while scrolling, ms', app.mean, bare.mean],
    [`the same on a phone ${PHONE_SLOWDOWN} times slower, ms`, slowApp.mean, slowBare.mean],
    ['late frames while scrolling, ‰', app.late, bare.late],
    [`memory after ${PAGES} pages to before, MB`, ...memory],
    ['first bundle, KB compressed', ...bytes.map((size) => size / 1024)],
    ['Android bytecode, MB', ...bytecode.map((size) => size / 1024 ** 2)],
  ]) {
    const ratio = ofBare > 0 ? (ofApp / ofBare).toFixed(2) : '–';
    console.log(`${name.padEnd(46)}${ratio.padStart(6)}   (${round(ofApp)} to ${round(ofBare)})`);
  }
} finally {
  await browser.close();
  for (const server of servers) server.stop();
}

/** A start on a new phone, one on the same phone later, and a press on its first card, at once and after a rest. */
async function startsAndPresses(side) {
  const context = await phone();
  const first = await open(context, side);
  await first.tab.close();
  const later = await open(context, side);
  const pressed = await pressCard(later.tab, side);
  await later.tab.close();
  const { tab } = await open(context, side);
  await tab.waitForTimeout(REST_MS);
  const rested = await pressCard(tab, side);
  await context.close();
  return [first.shownAfter, later.shownAfter, pressed, rested];
}

async function workForLetter({ origin, search }) {
  const context = await phone();
  const tab = await context.newPage();
  await tab.goto(origin + search);
  await tab.locator('input:focus').pressSequentially('me');
  await tab.waitForTimeout(REST_MS);
  const work = await workOf(tab, () => tab.keyboard.press('t'));
  await context.close();
  return work;
}

/** Of the app's tabs only: the bare page has none. */
function workForTab(name) {
  return inList(sides[0], async (tab) => {
    await tab.waitForTimeout(REST_MS);
    return workOf(tab, () => tab.getByRole('tab', { name }).click());
  });
}

/** How long the page's processor works for something, whoever else uses the machine. */
async function workOf(tab, act) {
  const session = await tab.context().newCDPSession(tab);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const worked = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * metrics.find((metric) => metric.name === 'TaskDuration').value;
  };
  const before = await worked();
  await act();
  await tab.waitForTimeout(SETTLED_MS);
  return (await worked()) - before;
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

async function bytecodeBytes(name, project) {
  const folder = join(root, 'build/bytecode', name);
  const { ok, output } = await exportBytecode(folder, project);
  if (!ok) throw new Error(output);
  const files = readdirSync(folder, { recursive: true }).filter((file) => file.endsWith('.hbc'));
  return files.reduce((sum, file) => sum + statSync(join(folder, file)).size, 0);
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

/** Scrolls as a thumb does, in one long burst: how long a frame took, and how many of a thousand came late. */
async function flick(tab, { scroller }, slowdown) {
  const session = await tab.context().newCDPSession(tab);
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  const frames = await tab.evaluate(
    async ([scrollerSelector, distance]) => {
      const outer = document.querySelector(scrollerSelector);
      const inner = [outer, ...outer.querySelectorAll('*')].find(
        (element) =>
          element.scrollHeight > element.clientHeight + 50 &&
          getComputedStyle(element).overflowY !== 'visible',
      );
      const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
      const taken = [];
      let last = await frame();
      let still = 0;
      while (inner.scrollTop < distance) {
        const before = inner.scrollTop;
        inner.scrollTop += 60;
        const now = await frame();
        // Where the next page isn't there yet, nothing moves that could stutter.
        still = inner.scrollTop === before ? still + 1 : 0;
        if (still === 0) taken.push(now - last);
        if (still > 600) throw new Error('The list ended before its time');
        last = now;
      }
      return taken;
    },
    [scroller, SCROLL_PX],
  );
  const mean = frames.reduce((sum, ms) => sum + ms, 0) / frames.length;
  return { mean, late: (1000 * frames.filter((ms) => ms > LONG_FRAME_MS).length) / frames.length };
}

/** After many opened and closed pages, and before. */
async function heapOverPages(tab, page) {
  await tab.waitForTimeout(500);
  const visit = async () => {
    await pressCard(tab, page);
    await tab.waitForTimeout(60);
    await tab.goBack();
    // A selector's answer would hold on to the card, and with it to its page.
    await tab.locator(page.card).first().waitFor();
    // A second press within a moment counts as the first one's echo.
    await tab.waitForTimeout(800);
  };
  for (let warm = 0; warm < WARM_PAGES; warm += 1) await visit();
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
