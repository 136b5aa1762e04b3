type Glyphs = Readonly<Record<string, number>>;

/** The fonts have thousands of glyphs, whose names alone would outweigh the icons' code. These are the ones that the app draws. */
export const materialGlyphs: Glyphs = {
  bookmark: 0xe866,
  'bookmark-border': 0xe867,
  favorite: 0xe87d,
  'favorite-border': 0xe87e,
  'play-arrow': 0xe037,
  star: 0xe838,
  'star-border': 0xe83a,
  'star-half': 0xe839,
};

export const ionGlyphs: Glyphs = {
  'logo-facebook': 0xf3ed,
  'logo-github': 0xf3f3,
  'logo-google': 0xf3f5,
  'logo-instagram': 0xf3f9,
  'logo-whatsapp': 0xf425,
};
