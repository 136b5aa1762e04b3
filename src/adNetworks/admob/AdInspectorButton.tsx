/*
 * Offers a button that opens the Ad Inspector of Google's mobile ads SDK; when that fails, a
 * warning goes to the log.
 */
import { logger } from '../../core/logger';
import { googleAds } from '../../device/googleAds';
import { TestButton } from '../cards/TestButton';

export function AdInspectorButton() {
  return <TestButton label="Ad Inspector" onPress={() => void openInspector()} testID="ad-inspector" />;
}

async function openInspector(): Promise<void> {
  try {
    await googleAds.MobileAds().openAdInspector();
  } catch (error) {
    logger.warn('ADS', 'Ad Inspector did not open (is this a registered test device?)', error);
  }
}
