export { NotFoundRoute as default } from '../shell/NotFoundScreen';
