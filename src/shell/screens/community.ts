export { CommunityGuidelinesRoute } from '../../community/guidelines/CommunityGuidelinesRoute';
export { CommunityRoute } from '../../community/feed/CommunityTabRoute';
export { ForumThreadRoute } from '../../community/thread/ThreadRoute';
export { CommunityActivityRoute } from '../../community/activity/CommunityActivityRoute';
export { CommunitySearchRoute } from '../../community/search/CommunitySearchRoute';
export { CommunityStatementsRoute } from '../../community/statements/CommunityStatementsRoute';
export { UHandleRoute } from '../../members/UHandleRoute';
