/**
 * The house stands on its floors: imports run downwards, and no files import each other in a circle.
 * Also looks that a file for the browser exports what its twin for the phone exports, and that whatever acts while it
 * loads is loaded for that: a module runs only when something of it is first used.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative, resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import ts from 'typescript';

/**
 * A folder's place in this list is its floor number, counted from 0: `device` is 0, `core` and
 * `i18n` share 1, `home` is 20. Folders on one floor may import each other, so moving a line
 * changes which imports pass.
 */
const floors = [
  ['device'],
  ['core', 'i18n'],
  ['design'],
  ['ads'],
  ['navigation'],
  ['forms'],
  ['chrome'],
  ['adNetworks'],
  // The features, each with a floor of its own: what several of them need lies with the lowest.
  ['lists'],
  ['auth'],
  ['titles'],
  ['support'],
  ['push'],
  ['community'],
  ['library'],
  ['collections'],
  ['members'],
  ['notifications'],
  ['settings'],
  ['handoff'],
  ['home'],
  ['explore'],
  ['catalogue'],
  ['shell'],
  ['routes'],
];
const floorOf = new Map(floors.flatMap((rooms, floor) => rooms.map((room) => [room, floor])));

/** What these do while they load matters only to whoever uses them. Of the phone's own files that is true of all. */
const ACT_FOR_THEIR_USERS = [
  'device/',
  'adNetworks/AdsSdkGate.tsx',
  'auth/gates/scheduledDeletion.ts',
  'auth/oauth/resumableOutcome.ts',
  'core/session/notificationCounts.ts',
  'explore/recentSearches.ts',
  'explore/surpriseSession.ts',
  'home/feed/snapshotStores.ts',
  'push/registration.ts',
  'push/seenMark.ts',
  'titles/marks/titleMarked.ts',
];

/**
 * An argument names another source folder, as the tests do; without one it is `src` beside
 * `tools`, wherever the script is started.
 */
const source = resolve(process.argv[2] ?? join(dirname(fileURLToPath(import.meta.url)), '../src'));
/**
 * Paths are relative to the source and use `/` on every system, because they are keys of the maps
 * below and are compared as text.
 */
const files = readdirSync(source, { recursive: true })
  .filter((name) => /\.tsx?$/.test(name) && !/\.test\.tsx?$/.test(name))
  .map((name) => name.split(sep).join('/'));
const present = new Set(files);
const faults = [];

/** Per file: the files that it needs to be understood, and those that it loads. Imports of types vanish in the build. */
const knows = new Map();
const loads = new Map();
const loadedByName = new Set();
const acting = [];
const exportsOf = new Map();
const needsPhone = new Set();

// One pass fills the maps. An import's floor can be judged at once; circles, twins and acts need
// the maps complete, so those checks come after the loop.
for (const file of files) {
  const { imports, exported, acts } = read(file);
  if (acts) acting.push(file);
  exportsOf.set(file, exported);
  knows.set(file, []);
  loads.set(file, []);
  for (const { name, typeOnly, forItsActs } of imports) {
    if (!typeOnly && /^(react-native|expo)/.test(name)) needsPhone.add(file);
    if (!name.startsWith('.')) continue;
    const targets = locate(file, name);
    for (const target of targets) {
      if (forItsActs) loadedByName.add(target);
      checkFloor(file, target);
      if (!typeOnly) loads.get(file).push(target);
    }
    // Types come from the phone's twin alone.
    knows.get(file).push(...(typeOnly ? targets.slice(0, 1) : targets));
  }
}
checkCircles();
checkTwins();
checkActing();
checkBackend();

for (const fault of faults) console.log(fault);
if (faults.length) {
  console.log(`\n${faults.length} fault${faults.length === 1 ? '' : 's'} in how files import each other`);
  process.exit(1);
}

/**
 * Reads one file's syntax tree, without type checking. Its top-level statements give the imports,
 * the names of exported values and whether it acts. `checkBackend` passes paths such as
 * `../backend/app.ts`, which `join` leads out of the source.
 */
function read(file) {
  const text = readFileSync(join(source, file), 'utf8');
  const kind = file.endsWith('x') ? ts.ScriptKind.TSX : ts.ScriptKind.TS;
  const tree = ts.createSourceFile(file, text, ts.ScriptTarget.Latest, false, kind);
  const imports = [];
  const exported = new Set();

  for (const statement of tree.statements) {
    if (ts.isImportDeclaration(statement)) {
      imports.push({
        name: statement.moduleSpecifier.text,
        typeOnly: importsOnlyTypes(statement.importClause),
        forItsActs: !statement.importClause,
      });
    } else if (ts.isExportDeclaration(statement)) {
      if (statement.moduleSpecifier)
        imports.push({ name: statement.moduleSpecifier.text, typeOnly: statement.isTypeOnly });
      if (statement.exportClause && ts.isNamedExports(statement.exportClause) && !statement.isTypeOnly) {
        for (const { name, isTypeOnly } of statement.exportClause.elements)
          if (!isTypeOnly) exported.add(name.text);
      }
    } else if (statement.modifiers?.some(({ kind }) => kind === ts.SyntaxKind.ExportKeyword)) {
      for (const name of declaredValues(statement)) exported.add(name);
    }
  }

  // Late loads can stand at any depth, so finding them takes a walk through the whole tree; this
  // look at the text spares files that have none.
  if (/\b(import|require)\s*\(/.test(text)) {
    const visit = (node) => {
      if (
        ts.isCallExpression(node) &&
        node.arguments.length === 1 &&
        ts.isStringLiteralLike(node.arguments[0])
      ) {
        const callee = node.expression;
        const isLoad =
          callee.kind === ts.SyntaxKind.ImportKeyword ||
          (ts.isIdentifier(callee) && callee.text === 'require');
        if (isLoad) imports.push({ name: node.arguments[0].text, typeOnly: false });
      }
      ts.forEachChild(node, visit);
    };
    visit(tree);
  }
  return { imports, exported, acts: tree.statements.some(acts) };
}

/**
 * A call such as `start(b);` at the top level acts, and so does an `if` or a loop. A binary
 * expression doesn't count, which lets an assignment such as `Menu.Item = Slot;` pass.
 */
function acts(statement) {
  if (ts.isExpressionStatement(statement)) return !ts.isBinaryExpression(statement.expression);
  return ts.isIfStatement(statement) || ts.isIterationStatement(statement, false);
}

/**
 * `import './x'` has no clause and loads the file, so it isn't an import of types. `import { type
 * A }` is one; `import { type A, b }` and `import B, { type A }` aren't, for they bring a value
 * too.
 */
function importsOnlyTypes(clause) {
  if (!clause) return false;
  if (clause.isTypeOnly) return true;
  const names = clause.namedBindings;
  return (
    !clause.name &&
    !!names &&
    ts.isNamedImports(names) &&
    names.elements.length > 0 &&
    names.elements.every((each) => each.isTypeOnly)
  );
}

function declaredValues(statement) {
  // Comes first because a default export may have no name of its own.
  if (statement.modifiers.some(({ kind }) => kind === ts.SyntaxKind.DefaultKeyword)) return ['default'];
  if (ts.isVariableStatement(statement)) {
    // Goes down into destructuring: `export const { a, b: [c] } = d` gives `a` and `c`. A gap in
    // an array pattern gives nothing.
    const names = (binding) =>
      ts.isIdentifier(binding)
        ? [binding.text]
        : binding.elements.flatMap((each) => (each.name ? names(each.name) : []));
    return statement.declarationList.declarations.flatMap(({ name }) => names(name));
  }
  const isValue =
    ts.isFunctionDeclaration(statement) ||
    ts.isClassDeclaration(statement) ||
    ts.isEnumDeclaration(statement);
  return isValue ? [statement.name.text] : [];
}

/** The files behind a relative import: one, or the phone's and the browser's twin. */
function locate(file, name) {
  const path = relative(source, resolve(source, dirname(file), name))
    .split(sep)
    .join('/');
  // Outside the source there is nothing to follow. Three neighbouring folders are a fault; another
  // target, such as a picture in `assets`, passes.
  if (path.startsWith('..')) {
    if (/\/(backend|e2e|tools)(\/|$)/.test(`/${path}`))
      faults.push(`${file}: imports ${name}, which isn't part of the app`);
    return [];
  }
  if (present.has(path)) return [path];
  // The order matters: the phone's file comes before the browser's, and the main loop takes the
  // first one for an import of types.
  const found = ['.ts', '.tsx', '.android.ts', '.android.tsx', '.web.ts', '.web.tsx']
    .map((end) => path + end)
    .filter((each) => present.has(each));
  if (found.length) return found;
  // An index file is returned despite the fault, so that floors and circles are still checked
  // through it. A file that exists but isn't TypeScript, such as JSON, gives an empty list and no
  // fault.
  const folder = [`${path}/index.ts`, `${path}/index.tsx`].filter((each) => present.has(each));
  if (folder.length) faults.push(`${file}: imports the folder ${path}; name the file that has what you need`);
  else if (!existsSync(join(source, path))) faults.push(`${file}: imports ${name}, which doesn't exist`);
  return folder;
}

function checkFloor(file, target) {
  if (target === 'shell/index.ts')
    faults.push(`${file}: imports shell/index.ts, which is for others than the app itself`);
  const [from, to] = [file, target].map((path) => floorOf.get(path.split('/')[0]));
  for (const [path, floor] of [
    [file, from],
    [target, to],
  ]) {
    if (floor === undefined)
      faults.push(`${path}: lies on no floor; give its folder one in tools/floors.mjs`);
  }
  // `core` (1) importing `home` (20) is a fault; the reverse, or an import on the same floor,
  // isn't. With an undefined floor the comparison is false, so there is no second fault here.
  if (from < to) faults.push(`${file}: imports ${target} from a higher floor; move what both need down`);
}

/** Depth first; a file that is met again while its own imports are being followed closes a circle. */
function checkCircles() {
  // `done` holds files whose imports have been followed to the end, `trail` the way from the start
  // to the present file. Without `done`, a file with many importers would be walked again for
  // each.
  const done = new Set();
  const trail = [];
  const follow = (file) => {
    if (done.has(file)) return;
    const start = trail.indexOf(file);
    if (start >= 0) {
      // If the trail is x, a, b and a is met again, the circle told is a → b → a; x only led
      // there.
      faults.push(`circle: ${[...trail.slice(start), file].join(' → ')}`);
      return;
    }
    trail.push(file);
    for (const next of knows.get(file)) follow(next);
    trail.pop();
    done.add(file);
  };
  for (const file of files) follow(file);
}

function checkTwins() {
  for (const file of files) {
    const [, stem] = /^(.*)\.web\.tsx?$/.exec(file) ?? [];
    const twin = stem && [`${stem}.ts`, `${stem}.tsx`].find((each) => present.has(each));
    if (!stem) continue;
    if (!twin) {
      faults.push(`${file}: has no twin for the phone`);
      continue;
    }
    // Types aren't among the collected names, so twins may differ in those.
    const missing = (from, there) =>
      [...exportsOf.get(from)].filter((name) => !exportsOf.get(there).has(name));
    for (const name of missing(twin, file)) faults.push(`${file}: lacks the export ${name} of ${twin}`);
    for (const name of missing(file, twin)) faults.push(`${twin}: lacks the export ${name} of ${file}`);
  }
}

function checkActing() {
  const entry = join(source, '../index.ts');
  const started = existsSync(entry) ? readFileSync(entry, 'utf8') : '';
  for (const file of acting) {
    // The entry file is searched as text: `push/listen.web.ts` needs exactly `import
    // './src/push/listen';`, with these quotes and the semicolon.
    const byEntry = started.includes(`import './src/${file.replace(/(\.web)?\.tsx?$/, '')}';`);
    const forItsUsers = ACT_FOR_THEIR_USERS.some((path) => file.startsWith(path));
    if (!byEntry && !forItsUsers && !loadedByName.has(file))
      faults.push(`${file}: acts while it loads, but nobody imports it for that by its name alone`);
  }
}

/** The stand-in backend runs in Node.js, where a phone's packages don't load: it shares only what does without them. */
function checkBackend() {
  const backend = join(source, '../backend');
  if (!existsSync(backend)) return;
  const cleared = new Set();
  // Gives the chain of files from this one to the first found that imports a phone's package, or
  // null. Marking a file before its imports are followed keeps a circle from recursing without
  // end.
  const wayToPhone = (file) => {
    if (cleared.has(file)) return null;
    cleared.add(file);
    if (needsPhone.has(file)) return [file];
    for (const next of loads.get(file)) {
      const way = wayToPhone(next);
      if (way) return [file, ...way];
    }
    return null;
  };
  for (const name of readdirSync(backend, { recursive: true })) {
    if (!/\.ts$/.test(name) || /\.test\.ts$/.test(name)) continue;
    const file = `../backend/${name.split(sep).join('/')}`;
    for (const { name: target, typeOnly } of read(file).imports) {
      if (typeOnly || !target.includes('/src/')) continue;
      // `locate` starts from the importing file, so `../src/core/x` in `backend/app.ts` leads to
      // `core/x.ts`, a key of `loads`.
      const way = locate(file, target).map(wayToPhone).find(Boolean);
      if (way) faults.push(`${file.slice(3)}: can't start, because it loads ${way.join(' → ')}`);
    }
  }
}
