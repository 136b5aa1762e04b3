/** The system's text size enlarges the labels of bars, tabs and headers only this far; body text scales freely. */
export const CHROME_FONT_SCALE_CAP = 1.3;

/** Text properties of every label in the app's frame. */
export const CHROME_TEXT = { maxFontSizeMultiplier: CHROME_FONT_SCALE_CAP } as const;
