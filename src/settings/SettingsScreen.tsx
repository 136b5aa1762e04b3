import { useState } from 'react';

import { openRateListing, rateListingAvailable } from '../core/app/distribution';
import { BRAND_MARK } from '../design/brandMark';
import { SettingsIndexScreen } from './SettingsIndexScreen';
import { LUMORA_SETTINGS_LINKS } from './settingsLinkTable';

/** The settings as this home app has them. */
export function SettingsScreen() {
  const [canBeRated] = useState(rateListingAvailable);
  return (
    <SettingsIndexScreen
      logo={BRAND_MARK}
      links={LUMORA_SETTINGS_LINKS}
      socialsApp="lumora"
      onRateApp={canBeRated ? () => void openRateListing() : undefined}
    />
  );
}
