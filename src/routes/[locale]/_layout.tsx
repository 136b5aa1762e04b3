export { RouteErrorBoundary as ErrorBoundary } from '../../chrome/screen/ErrorBoundaries';
export { LocaleLayout as default } from '../../shell/LocaleLayout';

/**
 * A deep link to a screen outside the tabs keeps the tabs beneath it to go back to.
 */
export const unstable_settings = { anchor: '(tabs)' };
