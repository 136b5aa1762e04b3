import type { LocaleCode } from '../../../i18n/locales';
import type { IssuedCodes } from './unsavedCodes';

export type TwoFactorMode =
  | { kind: 'status' }
  | { kind: 'setup'; qr: string; secret: string; otpauth: string }
  | IssuedCodes
  | { kind: 'disable' }
  | { kind: 'regenerate' };

/** What a card needs of the step that it offers. */
export type StepProps = {
  locale: LocaleCode;
  busy: boolean;
  problem: unknown;
  onClearProblem: () => void;
  onBack: () => void;
};
