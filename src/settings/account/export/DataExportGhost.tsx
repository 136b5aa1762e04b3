import { View } from 'react-native';

import { AuthPrimaryGhost } from '../../../auth/formGhosts';
import { Card } from '../../../chrome/settings/cards';
import { Bone, TextBone } from '../../../design/bones';
import { CARD_GHOST } from '../../../design/CardListGhost';
import { MIN_TOUCH_TARGET, Radius, Spacing } from '../../../design/theme/tokens';
import { DATA_EXPORT_ITEMS } from './dataExport';

export function DataExportGhost() {
  return (
    <View style={{ gap: Spacing.three }} testID="data-export-ghost">
      <Card>
        <TextBone fontSize={CARD_GHOST.titleFontSize} width="48%" />
        {DATA_EXPORT_ITEMS.map((item, index) => (
          <TextBone key={item} fontSize={CARD_GHOST.metaFontSize} width={index % 2 ? '34%' : '42%'} />
        ))}
        <TextBone fontSize={CARD_GHOST.metaFontSize} width="92%" lines={2} lastWidth="48%" />
      </Card>
      <AuthPrimaryGhost testID="data-export-ghost-run" />
      <Bone width="100%" height={MIN_TOUCH_TARGET} radius={Radius.full} testID="data-export-ghost-share" />
    </View>
  );
}
