/** A browser has no snackbar of its own: the app draws every toast. */
export const PlatformSnackbar = undefined;
