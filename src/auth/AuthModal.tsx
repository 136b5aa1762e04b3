import { useEffect } from 'react';

import type { LocaleCode } from '../i18n/locales';

export type AuthModalProps = {
  locale: LocaleCode;
  visible: boolean;
  /** Why the person is asked to sign in. */
  reason?: string;
  onClose: () => void;
  /** Comes before `onClose`. */
  onAuthenticated: () => void;
};

/** The place of the sign-in sheet. There is no sign-in yet, so whoever opens it gets it closed again at once. */
export function AuthModal({ visible, onClose }: AuthModalProps) {
  useEffect(() => {
    if (visible) onClose();
  }, [visible, onClose]);
  return null;
}
