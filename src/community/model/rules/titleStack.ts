import type { CommunityLine } from '../records/labels';
import type { CommunityAddedTitle } from '../records/posts';

/** A request that brought many titles shows the first of them. */
export const COMMUNITY_TITLE_STACK_VISIBLE = 2;

export type CommunityTitleStackEntry = { kind: 'added' | 'available'; entry: CommunityAddedTitle };
export type CommunityTitleStackView = {
  shown: CommunityTitleStackEntry[];
  hiddenCount: number;
  collapsible: boolean;
};

export function communityTitleStack(
  added: readonly CommunityAddedTitle[],
  available: readonly CommunityAddedTitle[],
  expanded: boolean,
): CommunityTitleStackView {
  const entries: CommunityTitleStackEntry[] = [
    ...added.map((entry) => ({ kind: 'added' as const, entry })),
    ...available.map((entry) => ({ kind: 'available' as const, entry })),
  ];
  const collapsible = entries.length > COMMUNITY_TITLE_STACK_VISIBLE;
  const shown = collapsible && !expanded ? entries.slice(0, COMMUNITY_TITLE_STACK_VISIBLE) : entries;
  return { shown, hiddenCount: entries.length - shown.length, collapsible };
}

export function communityTitleStackToggleLabel({
  hiddenCount,
}: Pick<CommunityTitleStackView, 'hiddenCount'>): CommunityLine {
  return hiddenCount > 0
    ? { key: 'community.titleStack.seeMore', params: { count: hiddenCount } }
    : { key: 'community.titleStack.showLess', params: {} };
}
