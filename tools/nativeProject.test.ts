import { spawnSync } from 'node:child_process';
import { cpSync, existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';

import { neededSettings } from '../plugins/releaseSettings';
import { ICON_FONTS } from '../src/design/icons';
import { FontFamily } from '../src/design/theme/tokens';

const root = resolve(__dirname, '..');
const folder = mkdtempSync(join(tmpdir(), 'native-project-'));
const main = join(folder, 'android/app/src/main');
const ADMOB_APP_ID = 'ca-app-pub-1234567890123456~1234567890';
const read = (path: string) => readFileSync(join(main, path), 'utf8');

function writeProject() {
  const { status, stdout, stderr } = spawnSync(
    process.execPath,
    [join(root, 'node_modules/expo/bin/cli'), 'prebuild', '--platform', 'android', '--no-install'],
    {
      cwd: folder,
      encoding: 'utf8',
      env: {
        ...process.env,
        NODE_ENV: 'production',
        CI: '1',
        EXPO_NO_TELEMETRY: '1',
        EXPO_OFFLINE: '1',
        APP_PACKAGE: 'com.example.films',
        EXPO_PUBLIC_WEB_ORIGIN: 'https://films.example',
        EXPO_PUBLIC_ERROR_REPORT_DSN: 'https://k$y@reports.example/1',
        ADMOB_APP_ID,
        UPDATES_URL: 'https://updates.example',
        UPDATES_CERTIFICATE: './package.json',
      },
    },
  );
  if (status !== 0) throw new Error(stdout + stderr);
}

beforeAll(() => {
  for (const path of ['package.json', 'app.config.ts', 'plugins', 'assets', 'src']) {
    cpSync(join(root, path), join(folder, path), { recursive: true });
  }
  symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'));
  writeProject();
});

afterAll(() => rmSync(folder, { recursive: true }));

test('written once more, the project is the same', () => {
  // Not the build script: a package adds the same list of languages to it each time, which does no harm.
  const paths = [
    'app/src/main/AndroidManifest.xml',
    'app/src/main/java/com/example/films/MainActivity.kt',
    'app/src/main/java/com/example/films/MainApplication.kt',
    'app/proguard-rules.pro',
    'gradle.properties',
  ];
  const texts = () => paths.map((path) => readFileSync(join(folder, 'android', path), 'utf8'));
  const before = texts();
  writeProject();
  expect(texts()).toEqual(before);
});

test('Android lets the app see the download managers, and the video app by its link', () => {
  const queries = /<queries>.*<\/queries>/s.exec(read('AndroidManifest.xml'))?.[0] ?? '';
  const packages = [...queries.matchAll(/<package android:name="(.*?)"/g)].map(([, name]) => name);
  expect(packages).toEqual(
    expect.arrayContaining([
      'com.dv.adm',
      'com.dv.adm.pay',
      'idm.internet.download.manager.plus',
      'idm.internet.download.manager',
      'idm.internet.download.manager.adm.lite',
    ]),
  );
  expect(queries).toContain('android:scheme="vnd.youtube"');
});

test('the package holds every font under the name that the app draws with, and the licences', () => {
  const faces = [...Object.values(FontFamily), ...Object.keys(ICON_FONTS)];
  const files = [...faces.map((face) => `${face}.ttf`), 'Geist-LICENSE.txt', 'MaterialSymbols-LICENSE.txt'];
  expect(files.filter((file) => !existsSync(join(main, 'assets/fonts', file)))).toEqual([]);
});

test("links of the app's own scheme and to its pages of the web site open it, and no others", () => {
  const manifest = read('AndroidManifest.xml');
  expect(manifest).toContain('<data android:scheme="com.example.films"/>');

  const patterns = [...manifest.matchAll(/android:host="films\.example" android:pathPattern="(.*?)"/g)];
  const opens = (path: string) => patterns.some(([, pattern]) => new RegExp(`^${pattern}$`).test(path));
  const own = ['/en/movie/mv_1', '/7/en/movie/mv_1', '/en/sign-in', '/en/support/guest/key', '/en/help/a/b'];
  const foreign = ['/en/terms', '/en/sign-in/help-me', '/en/helpers', '/en/support/verify/key'];
  expect([...own, ...foreign].filter(opens)).toEqual(own);

  const routes = readdirSync(join(root, 'src/routes/[locale]'), { recursive: true, encoding: 'utf8' })
    .map((file) => `/${file}`.replace(/\/\([^/]*\)|(\/index)?\.tsx$/g, '').replace(/\[\w+\]/g, '.*'))
    .map((route) => `/.*${route}`);
  const declared = patterns.map(([, pattern]) => pattern!.replace('/.*/.*/', '/.*/'));
  // A sign-in's link is no page: its secret is taken before any opens.
  expect(new Set(declared.filter((pattern) => !routes.includes(pattern)))).toEqual(new Set(['/.*/sign-in']));
});

test('what opens the app reaches it also after Android ended it, and never a second time', () => {
  const activity = read('java/com/example/films/MainActivity.kt');
  expect(activity).toMatch(/fun onNewIntent[^}]* setIntent\(intent\)\s+super\.onNewIntent\(intent\)/);
  expect(activity).toMatch(/if \(savedInstanceState != null \|\| .*\) forgetIntent\(\)\s+super\.onCreate/);
  expect(activity).toMatch(/addBeforeDestroyListener\(forgetIntent\)/);
});

test('the system offers the languages under its own names, and lays Arabic out from the right', () => {
  const tags = [...read('res/xml/locales_config.xml').matchAll(/android:name="(.*?)"/g)].map(
    ([, tag]) => tag,
  );
  expect(tags).toHaveLength(17);
  expect(tags).toEqual(expect.arrayContaining(['pt-BR', 'pt-PT', 'zh-TW', 'ar']));
  expect(tags).not.toContain('pt');
  expect(read('AndroidManifest.xml')).toContain('android:supportsRtl="true"');
  expect(read('res/values/strings.xml')).toMatch(/name="ExpoLocalization_supportsRTL"[^>]*>true</);
});

test('messages have their channel and an icon of their own', () => {
  const manifest = read('AndroidManifest.xml');
  expect(manifest).toContain('default_notification_channel_id" android:value="default"');
  expect(manifest).toContain('default_notification_icon" android:resource="@drawable/notification_icon"');
  expect(existsSync(join(main, 'res/drawable-xxhdpi/notification_icon.png'))).toBe(true);
});

test('nothing is asked of a person that the app does without', () => {
  const manifest = read('AndroidManifest.xml');
  const removed = [...manifest.matchAll(/"android\.permission\.(\w+)" tools:node="remove"/g)];
  expect(removed.map(([, permission]) => permission).sort()).toEqual([
    'CAMERA',
    'READ_EXTERNAL_STORAGE',
    'READ_MEDIA_IMAGES',
    'RECORD_AUDIO',
    'SYSTEM_ALERT_WINDOW',
    'WRITE_EXTERNAL_STORAGE',
  ]);
});

test('a backup takes nothing to another phone by which this one is known', () => {
  expect(read('AndroidManifest.xml')).toMatch(
    /fullBackupContent="@xml\/secure_store.*dataExtractionRules="@xml\/secure_store/,
  );
});

test.each([
  [
    'signed with a key of its own',
    'app/build.gradle',
    /release \{[^}]*signingConfig signingConfigs\.release/,
  ],
  ['refused without that key', 'app/build.gradle', /whenReady[^]*throw new GradleException/],
  ['without unused code', 'gradle.properties', /^android\.enableMinifyInReleaseBuilds=true$/m],
  ['without unused resources', 'gradle.properties', /^android\.enableShrinkResourcesInReleaseBuilds=true$/m],
])('a release is %s', (_, path, expected) => {
  expect(read(`../../../${path}`)).toMatch(expected);
});

test('only signed updates are taken', () => {
  expect(read('AndroidManifest.xml')).toMatch(/CODE_SIGNING_CERTIFICATE" android:value="[^"]/);
});

test('the ads SDK finds the name of the app, without which it ends it, and measures nobody unasked', () => {
  const manifest = read('AndroidManifest.xml');
  expect(manifest).toContain(`gms.ads.APPLICATION_ID" android:value="${ADMOB_APP_ID}"`);
  expect(manifest).toContain('gms.ads.DELAY_APP_MEASUREMENT_INIT" android:value="true"');

  const script = "console.log(JSON.stringify(require('./app.config.ts').default.plugins))";
  const env = { ...process.env, ADMOB_APP_ID: '' };
  const { stdout } = spawnSync(process.execPath, ['--import', 'tsx', '-e', script], {
    cwd: root,
    env,
    encoding: 'utf8',
  });
  expect(stdout).toMatch(/"androidAppId":"ca-app-pub-\d{16}~\d{10}"/);
});

test('error reports have their way out before any script runs', () => {
  const application = read('java/com/example/films/MainApplication.kt');
  expect(application).toMatch(
    /import io\.sentry\.android\.core\.SentryAndroid\n[^]*super\.onCreate\(\)\s+SentryAndroid\.init\(this\)/,
  );
  expect(application).toContain(String.raw`"https://k\$y@reports.example/1"`);
  expect(application).toContain('event.user = null');
  expect(application).toContain('distinctId = UUID.randomUUID()');
});

test.each([
  ['for phones is refused', 'android', 'set EXPO_PUBLIC_API_ORIGIN, '],
  ['for the browser asks whoever served it', 'web', 'fine'],
])('a release without its settings %s', (_, platform, expected) => {
  const bundle = `require('./metro.config').transformer.getTransformOptions([], { platform: '${platform}' })`;
  const script = `${bundle}.then(() => 'fine', String).then(console.log)`;
  const { stdout } = spawnSync(process.execPath, ['-e', script], { cwd: root, encoding: 'utf8' });
  expect(stdout).toContain(expected);
});

test('the guide to a release names each setting that it needs', () => {
  const guide = readFileSync(join(root, 'docs/release.md'), 'utf8');
  expect(neededSettings().filter((name) => !guide.includes(name))).toEqual([]);
});
