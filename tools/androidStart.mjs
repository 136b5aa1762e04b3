/**
 * `node --import tsx tools/androidStart.mjs SCRIPT PATH TEXT`: starts the script of the Android app without a phone, by a
 * link to the path, and waits until it draws the text. Native modules answer with nothing, or with what the start needs; the stand-in backend is the real
 * one. Nothing is laid out: this tells whether the script starts and draws, not how that looks.
 */
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { createContext, runInContext } from 'node:vm';

import { backend } from '../backend/app.ts';

const [script, path, expected] = process.argv.slice(2);
/**
 * The path is glued to the host, so it has to begin with a slash. Both link modules below answer
 * with this address.
 */
const link = `https://lumora.example${path}`;
const WINDOW = { width: 400, height: 800 };
const LONGEST_WAIT_MS = 60_000;

/**
 * Ends the whole run with exit code 1. Something thrown is printed with its stack, and a plain
 * value as it is.
 */
const fail = (what, error) => {
  console.log(`${what}: ${error?.stack ?? error}`);
  process.exit(1);
};
process.on('uncaughtException', (error) => fail('Uncaught', error));
process.on('unhandledRejection', (error) => fail('Unhandled', error));

// React Native's modules.
const screen = { ...WINDOW, scale: 2, fontScale: 1 };
const constants = {
  PlatformConstants: { reactNativeVersion: { major: 0, minor: 85, patch: 3 }, Version: 34, Release: '14' },
  DeviceInfo: { Dimensions: { window: screen, screen } },
  SourceCode: { scriptURL: 'file:///index.android.bundle' },
  I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true },
  AppState: { initialAppState: 'active' },
};
/**
 * Storage that holds nothing: `multiGet(['a'], done)` calls `done(null, [['a', null]])`, so each
 * key asked for gets its pair, and writes report success without keeping anything.
 */
const emptyStore = {
  multiGet: (keys, done) =>
    done(
      null,
      keys.map((key) => [key, null]),
    ),
  multiSet: (_pairs, done) => done(null),
  multiRemove: (_keys, done) => done(null),
};
const answers = {
  NativeMicrotasksCxx: { queueMicrotask },
  IntentAndroid: { getInitialURL: async () => link },
  ExceptionsManager: {
    // Errors that the script's own handler catches arrive here and not at the process, so they
    // have to end the run too.
    reportException: ({ message, stack }) => fail(message, JSON.stringify(stack, null, 1)),
  },
  RNCAsyncStorage: emptyStore,
  PlatformLocalStorage: emptyStore,
  RNCNetInfo: {
    getCurrentState: async () => ({ type: 'wifi', isConnected: true, isInternetReachable: true }),
  },
};
/**
 * Packages that a build may lack, the app's own native half, and what only developers have. The fast store's runtime is
 * there and broken: the app has to start without it.
 */
const MISSING = /^(Lumora|Tavorin|RNGoogleMobileAds|AppLovin|DevSettings|EXDev|ExpoGo|RNSentryTimeTo)/;

const modules = new Map();
/**
 * Gives null for a module that counts as missing, otherwise a proxy that answers for any member.
 * The proxy is kept by name, so asking twice gives the same object.
 */
const nativeModule = (name) => {
  if (MISSING.test(name)) return null;
  const known = { getConstants: () => constants[name] ?? {}, ...answers[name] };
  // The feature flags have values of their own where the phone gives none.
  const isSilent = name === 'NativeReactNativeFeatureFlagsCxx';
  const get = (_, key) => {
    // A `then` that is a function would make an awaited module look like a promise, and the wait
    // would never end.
    if (typeof key !== 'string' || key === 'then' || isSilent) return undefined;
    // A member without a prepared answer becomes a function. By its name it gives a promise of
    // null, as `getItem` would, or undefined, as `addListener` would.
    return known[key] ?? (() => (/^(get|is|can|fetch|init)/.test(key) ? Promise.resolve(null) : undefined));
  };
  if (!modules.has(name)) modules.set(name, new Proxy({}, { get }));
  return modules.get(name);
};

// Expo's modules.
class Emitter {
  listeners = new Map();
  addListener(event, listener) {
    this.listeners.set(listener, event);
    return { remove: () => this.listeners.delete(listener) };
  }
  removeAllListeners() {}
  release() {}
}
/**
 * `answer` is put here by the request's `start`, so status, headers and text can be read only once
 * that has resolved.
 */
class NativeResponse extends Emitter {
  get status() {
    return this.answer.status;
  }
  get _rawHeaders() {
    return [...this.answer.headers];
  }
  text() {
    return this.answer.text();
  }
}
class NativeRequest extends Emitter {
  constructor(response) {
    super();
    this.response = response;
  }
  async start(url, { method, headers }, body) {
    // The backend is called within this process, so the app's requests need neither a port nor a
    // network.
    this.response.answer = await backend.request(url, { method, headers, body });
  }
  cancel() {}
}
/** The project has them in its package. */
const FONTS =
  'Geist_400Regular Geist_500Medium Geist_600SemiBold Geist_700Bold MaterialSymbols_400Regular MaterialIcons Ionicons';
const manifest = JSON.stringify({ name: 'Lumora', slug: 'lumora', scheme: 'lumora' });
const oneColour = new Proxy({}, { get: () => '#808080' });
const expoAnswers = {
  ExponentConstants: { manifest, executionEnvironment: 'bare', getConstants: () => ({}) },
  ExpoApplication: { applicationId: 'lumora', nativeApplicationVersion: '1.0.0', nativeBuildVersion: '1' },
  ExpoCrypto: { randomUUID },
  ExpoDevice: { isDevice: true, brand: 'Phone', modelName: 'Phone', osName: 'Android', osVersion: '14' },
  ExpoFetchModule: { NativeRequest, NativeResponse },
  ExpoFontLoader: { getLoadedFonts: () => FONTS.split(' ') },
  ExpoLocalization: {
    getLocales: () => [{ languageTag: 'en-GB', languageCode: 'en', textDirection: 'ltr' }],
    getCalendars: () => [{ timeZone: 'Europe/Berlin' }],
  },
  ExpoLinking: { getLinkingURL: () => link },
  ExpoUI: { getMaterialColors: () => oneColour },
  ExpoUpdates: { isEnabled: false },
};
const expoModules = new Map();
/**
 * Names that don't begin with Expo, and missing ones, give undefined. Others get an emitter with
 * the prepared answers laid over it.
 */
const expoModule = (name) => {
  if (!/^Expo/.test(name) || MISSING.test(name)) return undefined;
  const known = Object.assign(new Emitter(), expoAnswers[name]);
  const get = (_, key) => {
    // Prepared and inherited members come first. For `ExpoUpdates` nothing is made up beyond them:
    // an unknown member stays undefined.
    if (key in known || typeof key !== 'string' || key === 'then' || name === 'ExpoUpdates')
      return known[key];
    // The shape of the name decides: a capital first letter gives a class that can be extended,
    // `loadAsync` a function with a promise of null, and `load` one that returns null.
    return /^[A-Z]/.test(key)
      ? class extends Emitter {}
      : () => (/Async$/.test(key) ? Promise.resolve(null) : null);
  };
  if (!expoModules.has(name)) expoModules.set(name, new Proxy(known, { get }));
  return expoModules.get(name);
};

// The renderer's half of the phone: a tree of views, which tells each that it was laid out.
let tell;
/**
 * Tags of views that were already told their layout. Clones keep their tag, so a later commit
 * doesn't tell them again.
 */
const laidOut = new Set();
/**
 * New props are laid over the old ones, so a clone keeps each prop that the change doesn't name.
 * The view copied from stays untouched.
 */
const copy = (view, changes) => ({ ...view, ...changes, props: { ...view.props, ...changes?.props } });
const textsOf = ({ name, props, children }) =>
  name === 'RCTRawText' ? [props.text] : children.flatMap(textsOf);
/**
 * Walks the tree and tells each new view that it fills the whole window. The events wait in a
 * timer, so that they arrive after the commit and not in the middle of it.
 */
const layOut = (view) => {
  const { tag, name, props, instance, children } = view;
  const frame = { x: 0, y: 0, ...WINDOW };
  if (!laidOut.has(tag)) {
    laidOut.add(tag);
    const insets = { top: 24, left: 0, right: 0, bottom: 16 };
    if (name === 'RNCSafeAreaProvider')
      setTimeout(() => tell(instance, 'topInsetsChange', { insets, frame }));
    if (props?.onLayout) setTimeout(() => tell(instance, 'topLayout', { layout: frame }));
  }
  children.forEach(layOut);
};
const fabric = {
  createNode: (tag, name, _root, props, instance) => ({ tag, name, props, instance, children: [] }),
  cloneNode: (view) => copy(view),
  cloneNodeWithNewChildren: (view, children = []) => copy(view, { children }),
  cloneNodeWithNewProps: (view, props) => copy(view, { props }),
  // Called with the props alone or with children and props: the last argument is the props either
  // way, and without children the clone starts empty.
  cloneNodeWithNewChildrenAndProps: (view, ...changes) =>
    copy(view, { children: changes.length > 1 ? changes[0] : [], props: changes.at(-1) }),
  createChildSet: () => [],
  appendChild: (view, child) => void view.children.push(child),
  appendChildToSet: (set, child) => void set.push(child),
  // Each commit ends here with the full list of top views. The expected text has to equal one raw
  // text whole: "Home" isn't found in "Home page". A match ends the run with success.
  completeRoot(_root, views) {
    views.forEach(layOut);
    if (!views.flatMap(textsOf).includes(expected)) return;
    console.log(`${path} draws “${expected}”.`);
    process.exit();
  },
  registerEventHandler: (handler) => void (tell = handler),
  unstable_getCurrentEventPriority: () => 32,
  unstable_DefaultEventPriority: 32,
  unstable_DiscreteEventPriority: 2,
  unstable_ContinuousEventPriority: 8,
  unstable_IdleEventPriority: 536870912,
};
/**
 * Work may return a function that carries on with the rest. That is scheduled in turn, until a
 * piece returns something else.
 */
const scheduled = (work) =>
  setTimeout(() => ((more) => typeof more === 'function' && scheduled(more))(work(false)));

const callable = {};
const phone = {
  setTimeout,
  clearTimeout,
  setInterval,
  clearInterval,
  setImmediate,
  clearImmediate,
  queueMicrotask,
  performance,
  TextEncoder,
  requestAnimationFrame: (draw) => setTimeout(() => draw(performance.now()), 16),
  cancelAnimationFrame: clearTimeout,
  requestIdleCallback: (work) => setTimeout(() => work({ didTimeout: false, timeRemaining: () => 20 })),
  cancelIdleCallback: clearTimeout,
  // Only warnings and errors are printed; levels 0 and 1 are dropped.
  nativeLoggingHook: (message, level) => level > 1 && console.log(message),
  __turboModuleProxy: nativeModule,
  nativeModuleProxy: new Proxy({}, { get: (_, name) => nativeModule(String(name)) }),
  nativeFabricUIManager: new Proxy(fabric, { get: (known, key) => known[key] ?? (() => undefined) }),
  nativeRuntimeScheduler: {
    unstable_scheduleCallback: (_priority, work) => ({ task: scheduled(work) }),
    unstable_cancelCallback() {},
    unstable_shouldYield: () => false,
    unstable_requestPaint() {},
    unstable_now: () => performance.now(),
    unstable_getCurrentPriorityLevel: () => 3,
    unstable_ImmediatePriority: 1,
    unstable_UserBlockingPriority: 2,
    unstable_NormalPriority: 3,
    unstable_LowPriority: 4,
    unstable_IdlePriority: 5,
  },
  RN$Bridgeless: true,
  RN$enableMicrotasksInReact: true,
  // Keeps the maker, not the module: the module comes into being when the maker is called, as the
  // last line does for `AppRegistry`.
  RN$registerCallableModule: (name, make) => void (callable[name] = make),
  expo: {
    EventEmitter: Emitter,
    NativeModule: Emitter,
    SharedObject: Emitter,
    SharedRef: Emitter,
    modules: new Proxy({}, { get: (_, name) => expoModule(String(name)) }),
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    uuidv4: randomUUID,
  },
};
phone.global = phone.window = phone.self = phone;

// Set before the script runs, since pending timers could otherwise keep the process alive without
// the text ever appearing.
setTimeout(() => fail(`${path} never draws`, expected), LONGEST_WAIT_MS);
// The script sees the members of `phone` as its globals. It has to run first, because it registers
// the `AppRegistry` that the next line calls.
runInContext(readFileSync(script, 'utf8'), createContext(phone), { filename: 'index.android.bundle' });
callable.AppRegistry().runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
