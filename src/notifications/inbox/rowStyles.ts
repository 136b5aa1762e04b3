import { StyleSheet } from 'react-native';

import { HAIRLINE } from '../../design/sharedStyles';
import { FontFamily, FontSize, Radius, Spacing, Type } from '../../design/theme/tokens';

export const rowStyles = StyleSheet.create({
  row: { gap: Spacing.one, paddingVertical: Spacing.three },
  title: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  line: { ...Type.small },
  meta: { ...Type.caption },
  pill: {
    alignSelf: 'flex-start',
    paddingVertical: 2,
    paddingHorizontal: Spacing.two,
    borderWidth: HAIRLINE,
    borderRadius: Radius.full,
    fontFamily: FontFamily.bold,
    fontSize: FontSize.caption,
  },
});
