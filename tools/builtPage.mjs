import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, relative, sep } from 'node:path';

/** What the first screen is written in. The other fonts come when their first glyph is drawn. */
const ON_THE_FIRST_SCREEN = /^(Geist|MaterialSymbols)_/;

const FONT_FILE = /^(\w+)\.[0-9a-f]{32}\.ttf$/;

/**
 * Names the fonts in the built page itself. The browser then fetches them beside the scripts, and the app finds them
 * declared when it starts, as it finds them in the package on a phone: it draws at once instead of loading them first.
 * The element's id is the one under which expo-font looks for declared fonts.
 */
function declareFonts(folder, page) {
  const fonts = readdirSync(join(folder, 'assets'), { recursive: true, withFileTypes: true }).flatMap(
    (file) => {
      const face = FONT_FILE.exec(file.name)?.[1];
      const url = `/${relative(folder, join(file.parentPath, file.name)).split(sep).join('/')}`;
      return face ? [{ face, url }] : [];
    },
  );
  const rules = fonts.map(({ face, url }) => `@font-face{font-family:"${face}";src:url("${url}")}`);
  const preloads = fonts
    .filter(({ face }) => ON_THE_FIRST_SCREEN.test(face))
    .map(({ url }) => `<link rel="preload" as="font" type="font/ttf" href="${url}" crossorigin>`);
  const head = `${preloads.join('')}<style id="expo-generated-fonts">${rules.join('')}</style></head>`;
  return page.replace('</head>', head);
}

/** What only later scripts share comes in a quiet moment; `src/device/importLater.ts` sees that it is there. */
function fetchSharedScriptLater(page) {
  return page.replace(
    /<script src="([^"]*\/__common-[^"]*)" defer><\/script>/,
    '<link id="shared-script" rel="prefetch" as="script" href="$1">',
  );
}

/** Makes the built page bring first what the first screen needs. */
export function finishPage(folder) {
  const file = join(folder, 'index.html');
  writeFileSync(file, declareFonts(folder, fetchSharedScriptLater(readFileSync(file, 'utf8'))));
}
