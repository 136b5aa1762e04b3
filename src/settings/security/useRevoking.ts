import { confirmDestructive } from '../../chrome/sheets/confirm';
import { errorMessage } from '../../core/errors';
import type { Warning } from '../../core/logger';
import { useToast } from '../../design/toast/ToastProvider';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** Ends what one button stands for, once the person has confirmed it. Each has its own, so that none waits for another. */
export function useRevoking({
  locale,
  question: [titleKey, texts],
  revoke,
  onDone,
  warning,
}: {
  locale: LocaleCode;
  question: [titleKey: string, texts?: Parameters<typeof confirmDestructive>[2]];
  revoke: () => Promise<unknown>;
  onDone: () => void;
  warning: Warning;
}) {
  const toast = useToast();
  const write = useWrite(withoutQuestion(t(locale, titleKey, texts?.values)), revoke, {
    onDone,
    onFailed: (failure) => toast.show(errorMessage(failure, locale), { tone: 'error' }),
    warning,
  });
  const ask = async () => {
    if (await confirmDestructive(locale, titleKey, texts)) write.run();
  };
  return { busy: write.busy, onPress: () => void ask() };
}

/** The question names what is done. */
const withoutQuestion = (text: string) => text.replace(/^¿|\s*[?？؟]$/g, '');
