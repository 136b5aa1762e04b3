export { NotFoundRoute as default } from '../chrome/screen/NotFoundScreen';
