import { use } from 'react';

import { NoticeContext, type NoticeControls, type NoticePriority } from '../../design/noticeContext';

/** Which notice stands first: the lowest rank. */
export const PRIORITY_RANK: Readonly<Record<NoticePriority, number>> = {
  blocking: 0,
  action: 1,
  info: 2,
  update: 3,
};

export function useNotice(): NoticeControls {
  return use(NoticeContext);
}
