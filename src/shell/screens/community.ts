export { CommunityGuidelinesRoute } from '../../community/guidelines/CommunityGuidelinesRoute';
export { ForumThreadRoute } from '../../community/thread/ThreadRoute';
export { CommunityStatementsRoute } from '../../community/statements/CommunityStatementsRoute';
