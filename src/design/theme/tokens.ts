export const Spacing = { half: 2, one: 4, two: 8, three: 16, four: 24, five: 32, six: 64 } as const;

export const FontSize = {
  h2: 28,
  h3: 20,
  body: 16,
  sub: 15,
  small: 13,
  caption: 11,
  headerTitle: 18,
  headerSubtitle: 12.5,
} as const;

export const FontFamily = {
  regular: 'Geist_400Regular',
  medium: 'Geist_500Medium',
  semibold: 'Geist_600SemiBold',
  bold: 'Geist_700Bold',
} as const;

/** Text presets, to be spread into a text style. */
export const Type = {
  h3: { fontFamily: FontFamily.semibold, fontSize: FontSize.h3 },
  body: { fontFamily: FontFamily.regular, fontSize: FontSize.body },
  sub: { fontFamily: FontFamily.regular, fontSize: FontSize.sub },
  subMedium: { fontFamily: FontFamily.medium, fontSize: FontSize.sub },
  small: { fontFamily: FontFamily.regular, fontSize: FontSize.small },
  smallSemibold: { fontFamily: FontFamily.semibold, fontSize: FontSize.small },
  caption: { fontFamily: FontFamily.regular, fontSize: FontSize.caption },
} as const;

export const Radius = { sm: 4, md: 6, lg: 8, xl: 12, full: 9999 } as const;

/** Window widths from which a layout changes. */
export const Breakpoint = { sm: 640, md: 768, lg: 1024, xl: 1280 } as const;

/** The least height and width of every control that can be touched. */
export const MIN_TOUCH_TARGET = 50;
export const INPUT_FONT_SIZE = 16;
export const OTP_BOX_WIDTH = 44;
export const OTP_BOX_HEIGHT = 54;
/** The bottom tab bar without the inset below it. */
export const TAB_BAR_HEIGHT = 60;
