import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useReduceMotion } from '../../design/deviceSignals';
import { withAlpha } from '../../design/sharedStyles';
import { CARD_ACTIONS } from '../../design/tables/metrics';
import { ANIMATION_THREAD } from '../../device/animationThread';
import { STANDARD_EASING } from './savePress';

export const SAVE_MORPH_MS = 320;
/** Takes the morph's place where motion is unwanted. */
export const SAVE_REDUCED_FADE_MS = 120;
export const SAVE_RING_DELAY_MS = 600;
export const SAVE_RING_FADE_MS = 200;
const RING_TURN_MS = 1200;
const RING_WIDTH = 2;

export const GLYPH_PX = 18;
export const STROKE_LENGTH_PX = 10.5;
export const STROKE_WIDTH_PX = 2;

type Pose = { x: number; y: number; rotation: number; stretch: number };

/** Two bars make both glyphs. */
export const SAVE_STROKES: Record<'short' | 'long', { plus: Pose; check: Pose }> = {
  short: {
    plus: { x: 0, y: 0, rotation: 90, stretch: 1 },
    check: { x: -4.08, y: 2.36, rotation: 45, stretch: 0.493 },
  },
  long: {
    plus: { x: 0, y: 0, rotation: 0, stretch: 1 },
    check: { x: 1.99, y: -0.04, rotation: -45, stretch: 1.141 },
  },
};

const STROKE_NAMES = ['short', 'long'] as const;

type SaveMorphProps = {
  /** What is saved or not: when a list draws its row with another title, nothing has changed that could be shown. */
  about?: string;
  saved: boolean;
  /** The change is on its way to the backend. */
  pending: boolean;
  color: string;
  diameter: number;
  hairline: number;
  testIDPrefix: string;
};

/** Inside a save disc: the plus that becomes a check mark, and an arc around it when the answer is slow. */
export function SaveMorph(props: SaveMorphProps) {
  const { about, saved, pending } = props;
  const [{ of, first, moves }, setState] = useState({ of: about, first: saved, moves: false });
  if (of !== about) setState({ of: about, first: saved, moves: false });
  // Lists have many discs, and most are never pressed: only one that changes is worth an animation.
  else if (!moves && (pending || saved !== first)) setState({ of, first, moves: true });
  return moves ? <MovingMorph {...props} first={first} /> : <Morph {...props} progress={saved ? 1 : 0} />;
}

/** The fill and the glyph, at rest or on their way. */
function Morph({
  progress,
  color,
  diameter,
  hairline,
  testIDPrefix,
}: SaveMorphProps & { progress: number | Animated.Value }) {
  const isStill = useReduceMotion();
  const isAtRest = typeof progress === 'number';
  const Layer = isAtRest ? View : Animated.View;
  const part = (name: string) => `${testIDPrefix}-morph-${name}`;
  const fill = {
    borderRadius: diameter / 2 - hairline,
    backgroundColor: withAlpha(color, CARD_ACTIONS.savedDisc.contentAlpha),
    opacity: progress,
  };
  return (
    <>
      <Layer testID={part('fill')} style={[styles.fill, fill]} />
      {isStill ? (
        <View style={styles.glyph}>
          <Strokes
            progress={0}
            color={color}
            testID={part('plus')}
            style={{ opacity: isAtRest ? 1 - progress : Animated.subtract(1, progress) }}
          />
          <Strokes progress={1} color={color} testID={part('check')} style={{ opacity: progress }} />
        </View>
      ) : (
        <Strokes progress={progress} color={color} testID={part('strokes')} />
      )}
    </>
  );
}

function MovingMorph({ first, ...props }: SaveMorphProps & { first: boolean }) {
  const { saved, pending, color, diameter, hairline, testIDPrefix } = props;
  const isStill = useReduceMotion();
  const [morph] = useState(() => new Animated.Value(first ? 1 : 0));
  /** Where the morph rests; null while it moves. */
  const rest = useRef<boolean | null>(first);

  useEffect(() => {
    if (rest.current === saved) return;
    rest.current = null;
    const change = Animated.timing(morph, {
      toValue: saved ? 1 : 0,
      duration: isStill ? SAVE_REDUCED_FADE_MS : SAVE_MORPH_MS,
      easing: isStill ? Easing.linear : STANDARD_EASING,
      useNativeDriver: ANIMATION_THREAD,
    });
    change.start(({ finished }) => {
      if (finished) rest.current = saved;
    });
    return () => change.stop();
  }, [morph, saved, isStill]);

  return (
    <>
      <Morph {...props} progress={morph} />
      <SlowRing {...{ pending, color, diameter, hairline }} testID={`${testIDPrefix}-save-ring`} />
    </>
  );
}

/**
 * The two bars: in the pose of a plus at 0, of a check mark at 1, and on their way between. With a style of their own
 * they lie over others in one box.
 */
export function Strokes({
  progress,
  color,
  testID,
  style,
}: {
  progress: number | Animated.Value;
  color: string;
  testID?: string;
  style?: Animated.WithAnimatedValue<StyleProp<ViewStyle>>;
}) {
  const strokes = STROKE_NAMES.map((name) => {
    const part = testID && `${testID}-${name}`;
    const look = [styles.stroke, { backgroundColor: color }];
    const { plus, check } = SAVE_STROKES[name];
    return typeof progress === 'number' ? (
      <View
        key={name}
        testID={part}
        style={[look, { transform: stillPose(progress === 0 ? plus : check) }]}
      />
    ) : (
      <Animated.View
        key={name}
        testID={part}
        style={[look, { transform: movingPose(plus, check, progress) }]}
      />
    );
  });
  const layer = { testID, children: strokes };
  return style ? (
    <Animated.View {...layer} style={[StyleSheet.absoluteFill, style]} />
  ) : (
    <View {...layer} style={styles.glyph} />
  );
}

function stillPose({ x, y, rotation, stretch }: Pose) {
  return [{ translateX: x }, { translateY: y }, { rotate: `${rotation}deg` }, { scaleX: stretch }];
}

function movingPose(from: Pose, to: Pose, progress: Animated.Value) {
  const between = (field: keyof Pose) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [from[field], to[field]] });
  const rotate = progress.interpolate({
    inputRange: [0, 1],
    outputRange: [`${from.rotation}deg`, `${to.rotation}deg`],
  });
  return [
    { translateX: between('x') },
    { translateY: between('y') },
    { rotate },
    { scaleX: between('stretch') },
  ];
}

/** Most answers come before anybody sees this. It stays until it has faded out. */
function SlowRing({
  pending,
  color,
  diameter,
  hairline,
  testID,
}: {
  pending: boolean;
  color: string;
  diameter: number;
  hairline: number;
  testID: string;
}) {
  const isDue = useLateFlag(pending, SAVE_RING_DELAY_MS);
  const [isMounted, setMounted] = useState(false);
  if (isDue && !isMounted) setMounted(true);
  return isMounted && <Ring {...{ isDue, color, diameter, hairline, testID, setMounted }} />;
}

function Ring({
  isDue,
  color,
  diameter,
  hairline,
  testID,
  setMounted,
}: {
  isDue: boolean;
  color: string;
  diameter: number;
  hairline: number;
  testID: string;
  setMounted: (mounted: boolean) => void;
}) {
  const isStill = useReduceMotion();
  const [opacity] = useState(() => new Animated.Value(0));
  const [turn] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const fade = Animated.timing(opacity, {
      toValue: isDue ? 1 : 0,
      duration: SAVE_RING_FADE_MS,
      easing: Easing.linear,
      useNativeDriver: ANIMATION_THREAD,
    });
    fade.start(({ finished }) => {
      if (finished && !isDue) setMounted(false);
    });
    return () => fade.stop();
  }, [opacity, isDue, setMounted]);

  useEffect(() => {
    if (isStill) return;
    const turning = Animated.loop(
      Animated.timing(turn, {
        toValue: 1,
        duration: RING_TURN_MS,
        easing: Easing.linear,
        useNativeDriver: ANIMATION_THREAD,
      }),
    );
    turning.start();
    return () => {
      turning.stop();
      turn.setValue(0);
    };
  }, [turn, isStill]);

  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <Animated.View
      testID={testID}
      style={[
        styles.ring,
        {
          top: -hairline,
          start: -hairline,
          width: diameter,
          height: diameter,
          borderRadius: diameter / 2,
          borderTopColor: withAlpha(color, 0.5),
          opacity,
          transform: [{ rotate }],
        },
      ]}
    />
  );
}

/** True once the flag has been true for a while, and false as soon as it isn't. */
export function useLateFlag(flag: boolean, delayMs: number): boolean {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    if (!flag) return;
    const timer = setTimeout(() => setLate(true), delayMs);
    return () => {
      clearTimeout(timer);
      setLate(false);
    };
  }, [flag, delayMs]);
  return flag && isLate;
}

const styles = StyleSheet.create({
  fill: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  glyph: { width: GLYPH_PX, height: GLYPH_PX, pointerEvents: 'none' },
  stroke: {
    position: 'absolute',
    top: (GLYPH_PX - STROKE_WIDTH_PX) / 2,
    start: (GLYPH_PX - STROKE_LENGTH_PX) / 2,
    width: STROKE_LENGTH_PX,
    height: STROKE_WIDTH_PX,
    borderRadius: 1,
  },
  ring: {
    position: 'absolute',
    borderWidth: RING_WIDTH,
    borderColor: 'transparent',
    pointerEvents: 'none',
  },
});
