export { HomeErrorBoundary as ErrorBoundary } from '../../../../home/HomeErrorBoundary';
export { HomeScreenRoute as default } from '../../../../home/HomeScreenRoute';
