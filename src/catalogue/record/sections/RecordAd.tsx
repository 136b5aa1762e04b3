import { View } from 'react-native';

import { recordAdSlots, RECORD_MEDIA_AD_HEIGHT, type RecordAdSlot } from '../../../ads/placements';
import { ListAdOnce } from '../../../lists/ads/listAdLedger';
import type { TitlePageKind } from '../recordLoader';
import { RECORD_RHYTHM } from '../rhythm';

/** The height of an ad among the sections that has no picture or film of its own. */
export const RECORD_NATIVE_AD_HEIGHT = 80;

/** Takes no room until there is an ad for it. */
export function RecordAd({ kind, slot }: { kind: TitlePageKind; slot: RecordAdSlot }) {
  if (!recordAdSlots(kind).includes(slot)) return null;
  return (
    <ListAdOnce
      surface="details"
      height={RECORD_NATIVE_AD_HEIGHT}
      mediaHeight={RECORD_MEDIA_AD_HEIGHT}
      wrap={(ad, height) => (
        <View style={{ marginTop: RECORD_RHYTHM.section, paddingHorizontal: RECORD_RHYTHM.gutter }}>
          <View testID={`record-native-ad-${slot}`} style={{ height, overflow: 'hidden' }}>
            {ad}
          </View>
        </View>
      )}
    />
  );
}
