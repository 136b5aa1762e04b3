/** AppLovin has ads only for phones, and its SDK would break the browser's script. */
export {};
