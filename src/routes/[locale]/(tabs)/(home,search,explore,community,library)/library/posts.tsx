export { RoutePlaceholder as default } from '../../../../../shell/RoutePlaceholder';
