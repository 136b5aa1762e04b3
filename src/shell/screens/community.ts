export { ForumThreadRoute } from '../../community/thread/ThreadRoute';
