import { toBareCommunityDiscussionRef } from './discussions';

test.each([
  [' mv_7X9K2M4P1Q-the-general ', 'mv_7X9K2M4P1Q'],
  ['550e8400-e29b-41d4-a716-446655440000', '550e8400-e29b-41d4-a716-446655440000'],
  [' some-thing ', 'some-thing'],
])('"%s" is discussed as %s', (ref, bare) => {
  expect(toBareCommunityDiscussionRef(ref)).toBe(bare);
});
