export { RootIndexRoute as default } from '../shell/RootIndexRoute';
