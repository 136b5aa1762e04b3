/*
 * Placeholder shapes for the sign-in forms and gates, built from bones and bordered views and
 * sized from one frozen table. A caller picks the pieces in the order of the real form and stacks
 * them in the column at the end, which sets the space between them. The pieces keep no state. The
 * outlined button and the code boxes read their border colour from the theme at render, so those
 * two need the theme provider above them.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Bone, TextBone } from '../design/bones';
import { repeat } from '../design/ghosts';
import { AUTH_NATIVE_SHELL, NOTICE_SHEET } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import {
  FontSize,
  MIN_TOUCH_TARGET,
  OTP_BOX_HEIGHT,
  OTP_BOX_WIDTH,
  Radius,
  Spacing,
} from '../design/theme/tokens';
import { OTP_BOX_MIN_WIDTH } from '../forms/OtpInput';

/** The sizes of what will stand there, so that nothing jumps when it comes. */
export const AUTH_GHOST = Object.freeze({
  headTitleFontSize: NOTICE_SHEET.head.titlePx,
  headSubFontSize: NOTICE_SHEET.head.bodyPx,
  headSubLineHeight: 21,
  headGap: AUTH_NATIVE_SHELL.head.gapPx,
  buttonHeight: Math.max(MIN_TOUCH_TARGET, AUTH_NATIVE_SHELL.button.minHeightPx),
  buttonFontSize: AUTH_NATIVE_SHELL.button.fontSizePx,
  linkFontSize: FontSize.sub,
  bodyGap: Spacing.three,
  noteFontSize: AUTH_NATIVE_SHELL.fieldLabelSizePx,
  noteLineHeight: 18,
  checkBox: 20,
  checkGap: Spacing.two,
  dividerFontSize: AUTH_NATIVE_SHELL.dividerSizePx,
  legalFontSize: 12,
  legalLineHeight: 18,
  taglineFontSize: FontSize.small,
});

/**
 * Centred heads get fixed bone widths of 180 and 220, left-aligned ones get shares of the row: 55%
 * for the title, 100% for the text. The shorter last line of 60% belongs to the left-aligned form;
 * centred passes undefined there and leaves it to TextBone.
 */
export function AuthHeadGhost({
  align = 'left',
  subLines = 2,
}: {
  align?: 'left' | 'center';
  subLines?: number;
}) {
  const centred = align === 'center';
  return (
    <View style={[styles.head, centred && styles.centred]} testID="auth-ghost-head">
      <TextBone fontSize={AUTH_GHOST.headTitleFontSize} width={centred ? 180 : '55%'} />
      <TextBone
        fontSize={AUTH_GHOST.headSubFontSize}
        lineHeight={AUTH_GHOST.headSubLineHeight}
        lines={subLines}
        width={centred ? 220 : '100%'}
        lastWidth={centred ? undefined : '60%'}
      />
    </View>
  );
}

/**
 * The height is the larger of MIN_TOUCH_TARGET and the shell's own button minimum, so a smaller
 * value in the design table can't pull it below the touch target.
 */
export function AuthPrimaryGhost({ testID = 'auth-ghost-primary' }: { testID?: string }) {
  return <Bone width="100%" height={AUTH_GHOST.buttonHeight} radius={Radius.md} testID={testID} />;
}

/**
 * The border colour is set inline because it follows the theme, while the rest sits in the static
 * styles. The height is a minimum, so the frame can grow with its text bone.
 */
export function AuthOutlinedGhost({ testID = 'auth-ghost-outlined' }: { testID?: string }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.outlined, { borderColor: colors.border }]} testID={testID}>
      <TextBone fontSize={AUTH_GHOST.buttonFontSize} width={140} />
    </View>
  );
}

/**
 * The bone is only as high as its text, but the row around it keeps MIN_TOUCH_TARGET, the space a
 * tappable link takes up.
 */
export function AuthLinkGhost() {
  return (
    <View style={styles.link} testID="auth-ghost-link">
      <TextBone fontSize={AUTH_GHOST.linkFontSize} width={120} />
    </View>
  );
}

/**
 * Six boxes with five gaps. At full size the row needs 6 × OTP_BOX_WIDTH + 5 × Spacing.two; on a
 * narrower screen the boxes shrink together, down to OTP_BOX_MIN_WIDTH and no further.
 */
export function AuthOtpGhost() {
  const { colors } = useTheme();
  return (
    <View style={styles.otp} testID="auth-ghost-otp">
      {repeat(6, (box) => (
        <View key={box} style={[styles.otpBox, { borderColor: colors.border }]} testID="auth-ghost-otp-box" />
      ))}
    </View>
  );
}

/**
 * The box of 20 sits in the middle of a square of MIN_TOUCH_TARGET, so the text starts after that
 * square plus the gap, not right beside the box. The text column takes what is left of the row.
 */
export function AuthCheckRowGhost({ lines = 1 }: { lines?: number }) {
  return (
    <View style={styles.check} testID="auth-ghost-check">
      <View style={styles.checkArea}>
        <Bone width={AUTH_GHOST.checkBox} height={AUTH_GHOST.checkBox} radius={Radius.sm} />
      </View>
      <View style={styles.fill}>
        <TextBone fontSize={AUTH_GHOST.noteFontSize} lines={lines} lastWidth="55%" />
      </View>
    </View>
  );
}

export function NoteGhost({ lines = 1, testID }: { lines?: number; testID?: string }) {
  return (
    <TextBone
      fontSize={AUTH_GHOST.noteFontSize}
      lineHeight={AUTH_GHOST.noteLineHeight}
      lines={lines}
      lastWidth="70%"
      testID={testID}
    />
  );
}

/**
 * Spacing comes from the gap alone, so children should bring no outer margins. A fragment adds no
 * view of its own, so the pieces inside one are spaced like direct children.
 */
export function GhostColumn({ children, testID }: { children: ReactNode; testID?: string }) {
  return (
    <View style={styles.column} testID={testID}>
      {children}
    </View>
  );
}

/**
 * Built once when the module loads, from AUTH_GHOST, which therefore has to be declared above it.
 * Theme colours can't live here, since they are known only at render.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { gap: AUTH_GHOST.bodyGap },
  head: { gap: AUTH_GHOST.headGap },
  centred: { alignItems: 'center' },
  outlined: {
    minHeight: AUTH_GHOST.buttonHeight,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Radius.md,
  },
  link: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  otp: { flexDirection: 'row', gap: Spacing.two },
  otpBox: {
    flexShrink: 1,
    flexBasis: OTP_BOX_WIDTH,
    maxWidth: OTP_BOX_WIDTH,
    minWidth: OTP_BOX_MIN_WIDTH,
    height: OTP_BOX_HEIGHT,
    borderWidth: 1,
    borderRadius: Radius.md,
  },
  check: {
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    gap: AUTH_GHOST.checkGap,
  },
  checkArea: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
