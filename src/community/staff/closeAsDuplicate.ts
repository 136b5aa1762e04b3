/*
 * Gives a caller one function that resolves the request `postId` as a duplicate of the post whose
 * id is passed in, and a busy flag for the time it takes. The answer decides the wording of the
 * success toast.
 */
import { errorMessage } from '../../core/errors';
import { useToast } from '../../design/toast/ToastProvider';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { resolveCommunityRequestAsStaff } from '../model/client/staffCalls';
import { communityStaffResolvedToast } from '../model/rules/staffRequests';

/** Answers a request with the older one for the same title, in one press. */
export function useCloseAsDuplicate(
  locale: LocaleCode,
  postId: string,
  onResolved?: () => void,
): { closeAsDuplicate: (duplicateOfPostId: string) => void; busy: boolean } {
  const toast = useToast();
  const { run, busy } = useWrite(
    t(locale, 'community.staff.requests.closeAsDuplicate'),
    (duplicateOfPostId: string) =>
      resolveCommunityRequestAsStaff(postId, { state: 'DUPLICATE', duplicateOfPostId }, { locale }),
    {
      // `merge` from the answer picks both the text key and its parameters. `onResolved` is called
      // on this path alone, so a caller may take it as proof that the request was closed; a
      // failure only shows a toast.
      onDone({ merge }) {
        const { key, params } = communityStaffResolvedToast(merge);
        toast.show(t(locale, key, params), { tone: 'success' });
        onResolved?.();
      },
      onFailed: (error) => toast.show(errorMessage(error, locale), { tone: 'error' }),
      warning: { namespace: 'CommunityStaffRequests', message: 'close as duplicate failed' },
    },
  );
  return { closeAsDuplicate: run, busy };
}
