/** The origin that served the app, in the browser. On a phone, it would be the developer's bundler. */
export const servedBy: string | undefined = undefined;
