import { AppSheet } from '../../chrome/sheets/AppSheet';
import type { AppSheetProps } from '../../chrome/sheets/sheetProps';
import { usePolicyInterrupting } from '../policies/policyInterrupt';

type CommunitySheetProps = Pick<
  AppSheetProps,
  | 'locale'
  | 'visible'
  | 'onClose'
  | 'testID'
  | 'onDismiss'
  | 'focusOnShow'
  | 'keyboard'
  | 'header'
  | 'contentStyle'
  | 'children'
>;

/** The sheet of everything that members fill in. Policies that they have to agree to first hide it, not close it. */
export function CommunitySheet({ visible, keyboard = true, ...sheet }: CommunitySheetProps) {
  const isInterrupted = usePolicyInterrupting();
  return <AppSheet {...sheet} keyboard={keyboard} visible={visible && !isInterrupted} />;
}
