import { useEffect, useLayoutEffect, useRef, useState } from 'react';

import { useUpdateGate, type ForceUpdateRule } from '../../core/app/updateState';
import type { Notice } from '../../design/noticeContext';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { createUpdateMachine, type UpdateMachine } from './storeUpdate';

type Ways = { locale: LocaleCode; show: (notice: Notice) => void; close: (id: string) => void };

/** Runs the store's updates as long as notices can show; tells whether one is under way. */
export function useUpdateNotices(ways: Ways): boolean {
  const gate = useUpdateGate();
  const rule: ForceUpdateRule | null = gate.mode === 'warn' ? gate.rule : null;
  const toast = useToast();
  const [busy, setBusy] = useState(false);
  const latest = useRef({ ...ways, toast, rule });
  const machine = useRef<UpdateMachine | null>(null);

  useLayoutEffect(() => {
    latest.current = { ...ways, toast, rule };
  });
  useEffect(() => {
    const created = createUpdateMachine({
      locale: () => latest.current.locale,
      rule: () => latest.current.rule,
      show: (notice) => latest.current.show(notice),
      close: (id) => latest.current.close(id),
      openFailed: () =>
        latest.current.toast.show(t(latest.current.locale, 'notice.update.openFailed'), { tone: 'error' }),
      onBusyChange: setBusy,
    });
    machine.current = created;
    created.start();
    return () => {
      created.stop();
      machine.current = null;
    };
  }, []);
  useEffect(() => machine.current?.ruleChanged(), [rule]);
  return busy;
}
