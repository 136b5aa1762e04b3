export { RouteErrorBoundary as ErrorBoundary } from '../chrome/ErrorBoundaries';
export { RootLayout as default } from '../shell/RootLayout';
