import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

import type { CatalogRef } from '../../core/catalogRefs';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { ReportOneBox } from './ReportOneBox';
import { ReportTitleSteps } from './steps/ReportTitleSteps';

/** The form for a title: one box where this app knows which it is, else step by step. */
export function ReportTitleSheet({
  contentRef,
  ...form
}: {
  locale: LocaleCode;
  contentRef?: CatalogRef;
  onClose?: () => void;
  fieldRef?: RefObject<TextInput | null>;
}) {
  const { app } = useTheme();
  if (app === 'lumora' && contentRef) return <ReportOneBox {...form} contentRef={contentRef} />;
  return <ReportTitleSteps {...form} contentRef={contentRef} />;
}
