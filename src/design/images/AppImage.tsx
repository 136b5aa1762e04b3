/*
 * Shows one picture, either from an ImageRecord or from a given source. For a record it works out
 * the box, asks the ladder for a size that fits and hands that URL to Picture. A size that fails
 * is normally tried once more and then put aside for another; when none is left, the failure is
 * reported and a late pass waits to start again. One Loading state carries all this and is tied to
 * the picture's plain URL. A remote picture without a placeholder can have a bone sweep behind it
 * until it settles.
 */
import type { ImageErrorEventData, ImageLoadEventData, ImageProps, ImageSource } from 'expo-image';
import { useEffect, useState } from 'react';
import {
  PixelRatio,
  StyleSheet,
  View,
  type ImageStyle,
  type LayoutChangeEvent,
  type StyleProp,
} from 'react-native';

import { noteFirstPicture } from '../../core/calm';
import { Picture } from '../../device/picture';
import { Bone, boneColor } from '../bones';
import { isLowRamDevice } from '../deviceSignals';
import { useOptionalTheme } from '../theme/ThemeProvider';
import { recordImageLoad, reportImageFailure } from './failures';
import type { ImageRecord } from './imageRecord';
import { afterRelease, afterSuccess, freshPassState, holdLatePass, type LatePassState } from './latePasses';
import { fillsBox, ladderOf, ladderPlaceholder, nextLoadable, requiredPixelWidth } from './sizeLadder';

/** The one picture view of the app: the right size, no jump while it loads, and more than one try. */

export const IMAGE_TRANSITION_MS = 150;
export const IMAGE_SKIP_ON_CACHE_HIT = 'memory';

type Source = ImageSource | string | ImageSource[] | null;

export type AppImageProps = Omit<ImageProps, 'source' | 'style' | 'placeholder' | 'transition'> & {
  image?: ImageRecord | null;
  /** Drawn as it is, without a ladder. */
  source?: Source;
  boxWidth?: number;
  boxHeight?: number;
  rung?: 'smallest';
  /** The frame in the colour of a bone behind a picture that is on its way. */
  slab?: boolean;
  transition?: ImageProps['transition'];
  placeholder?: ImageProps['placeholder'];
  style?: StyleProp<ImageStyle>;
};

type Loading = {
  /** What is being drawn; a new picture starts everything below anew. */
  passKey: string | null;
  /**
   * Serves as the key of the Picture element: raising it remounts the view, which is how the same
   * URL gets another try.
   */
  mount: number;
  failed: ReadonlySet<string>;
  /**
   * The URL that has had its second try; a success clears it, so a later failure may be tried
   * again.
   */
  retried: string | null;
  settled: string | null;
  pass: LatePassState | null;
};

const NOTHING_FAILED: ReadonlySet<string> = new Set();

function startLoading(passKey: string | null, mount: number): Loading {
  return { passKey, mount, failed: NOTHING_FAILED, retried: null, settled: null, pass: null };
}

const isRemote = (url: string | null) => url !== null && /^https?:\/\//i.test(url);
const positive = (value: unknown) => (typeof value === 'number' && value > 0 ? value : undefined);

function urlOf(source: Source | undefined): string | null {
  const first = Array.isArray(source) ? source[0] : source;
  return (typeof first === 'string' ? first : first?.uri) ?? null;
}

function authorityOf(url: string | null | undefined): string | null {
  return /^[a-z]+:\/\/([^/?#]*)/i.exec(url ?? '')?.[1] || null;
}

/**
 * Low-memory devices get no fade, whatever the caller asks. Otherwise undefined means 150 ms for a
 * remote picture and none for a local one, a number such as 300 becomes a cross-dissolve of that
 * length, and an object is spread last, so its own skipOnCacheHit wins.
 */
function crossFade(transition: ImageProps['transition'], remote: boolean): ImageProps['transition'] {
  if (isLowRamDevice()) return null;
  const skip = { skipOnCacheHit: IMAGE_SKIP_ON_CACHE_HIT };
  if (transition === undefined)
    return remote ? { duration: IMAGE_TRANSITION_MS, effect: 'cross-dissolve', ...skip } : null;
  if (transition === null || transition === 0) return transition;
  if (typeof transition === 'number') return { duration: transition, effect: 'cross-dissolve', ...skip };
  return { ...skip, ...transition };
}

/** The picture's own keys; all others shape the frame around it. */
function splitStyle({
  tintColor,
  objectFit,
  objectPosition,
  resizeMode,
  ...frame
}: ImageStyle & Record<string, unknown>) {
  const picture: Record<string, unknown> = { tintColor, objectFit, objectPosition, resizeMode };
  for (const key of Object.keys(picture)) if (picture[key] === undefined) delete picture[key];
  return { picture, frame };
}

export function AppImage({
  image,
  source,
  boxWidth,
  boxHeight,
  rung,
  slab = true,
  transition,
  placeholder,
  placeholderContentFit,
  contentFit,
  cachePolicy = 'memory-disk',
  style,
  onLoad,
  onDisplay,
  onError,
  onLayout,
  testID,
  ...picture
}: AppImageProps) {
  const theme = useOptionalTheme();
  const [measured, setMeasured] = useState<{ width: number; height: number } | null>(null);

  const flat = (StyleSheet.flatten(style) ?? {}) as ImageStyle & Record<string, unknown>;
  const ladder = source === undefined && image ? ladderOf(image) : [];
  const onLadder = ladder.length > 0 && image != null;
  const styleWidth = positive(flat.width);
  const aspectRatio = positive(flat.aspectRatio);
  // A width like '100%' is no number, so positive() drops it and the hint or the measurement
  // decides. The height can follow from the style: a width of 150 at 2 / 3 gives 225.
  const width = styleWidth ?? positive(boxWidth) ?? measured?.width;
  const height =
    positive(flat.height) ??
    (styleWidth && aspectRatio ? styleWidth / aspectRatio : undefined) ??
    positive(boxHeight) ??
    measured?.height;

  const plainUrl = onLadder ? image.url : source !== undefined ? urlOf(source) : (image?.url ?? null);
  // Keyed by the plain URL and not by the size drawn, so moving to another size keeps the state.
  // Local pictures have a null key and don't wait for a late pass.
  const passKey = isRemote(plainUrl) ? plainUrl : null;
  const [stored, setLoading] = useState(() => startLoading(passKey, 0));
  // Derived while drawing, so that a recycled cell never shows the state of its last picture.
  const loading = stored.passKey === passKey ? stored : startLoading(passKey, stored.mount);
  // React draws again at once after a component sets its own state while drawing; the keys match
  // by then, so this doesn't loop. mount is carried over, so a new picture alone doesn't remount
  // the view.
  if (loading !== stored) setLoading(loading);

  // On the ladder this stays undefined until a width is known, and until then nothing is loaded.
  const required = !onLadder
    ? undefined
    : rung === 'smallest'
      ? ladder[0]?.width
      : width && requiredPixelWidth(image, width, height, PixelRatio.get(), contentFit);
  const ladderUrl = onLadder && required ? nextLoadable(ladder, image, required, loading.failed) : null;
  // The width is known but no size is left. After the last failure currentUrl falls back to the
  // plain URL and may differ from settled, so this flag is what stops the sweep.
  const held = onLadder && required !== undefined && ladderUrl === null;
  const drawn: Source = onLadder ? ladderUrl : source !== undefined ? source : (image?.url ?? null);
  const currentUrl = urlOf(drawn) ?? (onLadder ? image.url : null);
  const remote = isRemote(currentUrl);

  const hash = placeholder === undefined ? ladderPlaceholder(image) : undefined;
  const framed = slab && remote && theme !== null && fillsBox(contentFit);
  const shimmers = framed && placeholder === undefined && hash === undefined;

  const { pass } = loading;
  const waits = pass?.waiting === true && passKey !== null;
  // The live flag keeps a release that comes after cleanup from touching the state. A release
  // empties the failed set and raises mount, so the sizes are tried afresh in a new view.
  useEffect(() => {
    if (!waits || !pass) return;
    let live = true;
    const cancel = holdLatePass(pass, (timed) => {
      if (!live) return;
      setLoading((now) => ({
        ...startLoading(now.passKey, now.mount + 1),
        pass: afterRelease(pass, timed),
      }));
    });
    return () => {
      live = false;
      cancel();
    };
  }, [waits, pass]);

  const succeed = () => {
    // Nothing waits for most pictures, and a list that scrolls fast shows many.
    if (!shimmers && loading.retried === null && loading.pass === null) return;
    setLoading((now) => {
      const next = now.pass && afterSuccess(now.pass);
      // onLoad and onDisplay both lead here, so the second call often finds nothing new; returning
      // the same object spares a draw.
      if (now.settled === currentUrl && now.retried === null && next === now.pass) return now;
      return { ...now, retried: null, settled: currentUrl, pass: next };
    });
  };

  const handleLoad = (event: ImageLoadEventData) => {
    recordImageLoad(authorityOf(event.source?.url));
    if (remote) noteFirstPicture();
    succeed();
    onLoad?.(event);
  };

  // Say a 400 wide size fails: it becomes retried and the view remounts. If it fails again it
  // joins failed, and the next size, if there is one, gets two tries of its own because its URL
  // differs from retried. While passOut is set the second try is skipped. Pictures off the ladder
  // go straight to fail.
  const handleError = (event: ImageErrorEventData) => {
    const failing = urlOf(drawn);
    if (onLadder && failing !== null) {
      if (failing !== loading.retried && !loading.pass?.passOut) {
        setLoading({ ...loading, retried: failing, mount: loading.mount + 1 });
        return;
      }
      const failed = new Set(loading.failed).add(failing);
      const more = required !== undefined && nextLoadable(ladder, image, required, failed) !== null;
      if (more) {
        setLoading({ ...loading, failed });
        return;
      }
      fail(event, failed);
    } else {
      fail(event, loading.failed);
    }
  };

  // Reached when nothing is left to try, so onError stays quiet about failures that another try
  // may mend. Setting waiting starts the effect above; a picture without a passKey gets no pass,
  // and its failure stands.
  const fail = (event: ImageErrorEventData, failed: ReadonlySet<string>) => {
    reportImageFailure(authorityOf(urlOf(drawn)), plainUrl, event.error);
    const before = loading.pass ?? (passKey !== null ? freshPassState(passKey) : null);
    setLoading({
      ...loading,
      failed,
      settled: currentUrl,
      pass: before && { ...before, waiting: true, passOut: false },
    });
    onError?.(event);
  };

  const measures = onLadder && rung !== 'smallest' && !styleWidth && !positive(boxWidth);
  const handleLayout = (event: LayoutChangeEvent) => {
    onLayout?.(event);
    const { width: w, height: h } = event.nativeEvent.layout;
    if (!measures || w <= 0) return;
    // The box never shrinks, and growth of less than 1 both ways is ignored, so small layout
    // shifts don't ask for a new size. From 100 by 150, a layout of 120 by 140 gives 120 by 150.
    setMeasured((box) => {
      if (box && w < box.width + 1 && h < box.height + 1) return box;
      return { width: Math.max(w, box?.width ?? 0), height: Math.max(h, box?.height ?? 0) };
    });
  };
  const reportLayout = measures || onLayout ? handleLayout : undefined;

  const bone = theme && framed ? boneColor(theme.colors, theme.mode) : undefined;
  // With a sweep there are two views: the frame takes the layout styles and the layout event, and
  // the picture fills it with just its own keys.
  const parts = shimmers ? splitStyle(flat) : null;

  const view = (
    <Picture
      key={loading.mount}
      {...picture}
      testID={testID}
      source={drawn}
      contentFit={contentFit}
      cachePolicy={cachePolicy}
      transition={crossFade(transition, remote)}
      placeholder={placeholder ?? hash}
      placeholderContentFit={placeholderContentFit ?? (hash ? (contentFit ?? 'cover') : undefined)}
      style={
        parts ? [StyleSheet.absoluteFill, parts.picture] : bone ? [{ backgroundColor: bone }, style] : style
      }
      onLoad={handleLoad}
      onDisplay={() => {
        succeed();
        onDisplay?.();
      }}
      onError={handleError}
      onLayout={parts ? undefined : reportLayout}
    />
  );
  if (!parts) return view;

  const onItsWay = !held && loading.settled !== currentUrl;
  return (
    <View
      testID={`${testID ?? 'app-image'}-frame`}
      style={[{ backgroundColor: bone }, parts.frame, styles.clipped]}
      onLayout={reportLayout}
    >
      {onItsWay && (
        <Bone
          radius={typeof flat.borderRadius === 'number' ? flat.borderRadius : 0}
          style={[StyleSheet.absoluteFill, styles.sweepOnly]}
        />
      )}
      {view}
    </View>
  );
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  sweepOnly: { backgroundColor: 'transparent' },
});
