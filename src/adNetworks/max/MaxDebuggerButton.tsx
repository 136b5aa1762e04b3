/*
 * Renders a button that opens MAX's mediation debugger; a call that throws ends as a logged
 * warning.
 */
import { logger } from '../../core/logger';
import { maxAds } from '../../device/maxAds';
import { TestButton } from '../cards/TestButton';

export function MaxDebuggerButton() {
  return <TestButton label="Mediation Debugger" onPress={openDebugger} testID="max-mediation-debugger" />;
}

function openDebugger(): void {
  try {
    maxAds.AppLovinMAX.showMediationDebugger();
  } catch (error) {
    logger.warn('ADS', 'MAX Mediation Debugger did not open', error);
  }
}
