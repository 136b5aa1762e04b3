import { confirmDestructive } from '../../chrome/sheets/confirm';
import { errorMessage } from '../../core/errors';
import { useWrite } from '../../core/state/useWrite';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';

const ALL = 'all';

/** Ends one entry of a list, or all of them, once the person has confirmed it. */
export function useRevoking({
  locale,
  tree,
  namespace,
  revoke,
  revokeAll,
  onDone,
}: {
  locale: LocaleCode;
  /** Where the questions stand among the texts. */
  tree: string;
  namespace: string;
  revoke: (id: string) => Promise<unknown>;
  revokeAll: () => Promise<unknown>;
  onDone: () => void;
}) {
  const toast = useToast();
  const write = useWrite((id: string) => (id === ALL ? revokeAll() : revoke(id)), {
    onDone,
    onFailed: (failure) => toast.show(errorMessage(failure, locale), { tone: 'error' }),
    warning: { namespace, message: 'revoke failed' },
  });
  const ask = async (id: string, question: string) => {
    if (await confirmDestructive(locale, `${tree}.${question}`)) write.run(id);
  };
  const [running] = write.running ?? [];
  return {
    isRevoking: (id: string) => running === id,
    isRevokingAll: running === ALL,
    revoke: (id: string) => void ask(id, 'confirm.revokeTitle'),
    revokeAll: () => void ask(ALL, 'revokeAllConfirm.title'),
  };
}
