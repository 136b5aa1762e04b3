/** Written out here rather than taken from the app, so that a wrong limit there is found. */
export const LIMITS = {
  title: 48,
  description: 140,
  note: 280,
  query: 200,
  reference: 36,
  collections: 500,
  titles: 1000,
  titlesAtOnce: 120,
  suggestionsADay: 20,
} as const;
