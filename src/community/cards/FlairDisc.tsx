/*
 * Draws a small round mark with an icon and a tint that depend on whether the flair is a request.
 * It is exposed to screen readers as one image, named by the flair's translated label.
 */
import { StyleSheet, View } from 'react-native';

import { AddCircleIcon, ChatBubbleIcon } from '../../design/icons';
import { withAlpha } from '../../design/sharedStyles';
import { COMMUNITY_SURFACE } from '../../design/tables/surfaces';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { communityFlairLabelKey } from '../model/records/labels';

/** Tells a request from a post at a glance. */
export function CommunityFlairDisc({ locale, flair }: { locale: LocaleCode; flair: string }) {
  // Any flair other than REQUEST takes the discussion colour and the chat bubble, so an unknown
  // value still draws. The label is looked up by the flair as given.
  const isRequest = flair === 'REQUEST';
  const color = COMMUNITY_SURFACE.flair[isRequest ? 'REQUEST' : 'DISCUSSION'];
  const Glyph = isRequest ? AddCircleIcon : ChatBubbleIcon;
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={t(locale, communityFlairLabelKey(flair))}
      style={[styles.disc, { backgroundColor: withAlpha(color, 0.14) }]}
    >
      <Glyph size={14} color={color} />
    </View>
  );
}

const styles = StyleSheet.create({
  disc: { width: 22, height: 22, borderRadius: 11, alignItems: 'center', justifyContent: 'center' },
});
