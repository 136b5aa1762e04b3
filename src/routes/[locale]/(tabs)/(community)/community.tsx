export { ForumPlaceholder as default } from '../../../../shell/RoutePlaceholder';
