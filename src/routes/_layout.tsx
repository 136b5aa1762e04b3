export { RouteErrorBoundary as ErrorBoundary } from '../chrome/screen/ErrorBoundaries';
export { RootLayout as default } from '../shell/RootLayout';
