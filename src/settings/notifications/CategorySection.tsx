import { StyleSheet, Text, View } from 'react-native';

import { Chip } from '../../chrome/controls/chips';
import { SettingsSection } from '../../chrome/settings/settingsSections';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { isDefaulted, isLocked } from '../../push/deliveryRules';
import type { NotificationTypeSetting } from '../../push/notificationRecords';
import { SwitchLine } from './SwitchLine';

/** What the app tells about one field, with a switch for each way. */
export function CategorySection({
  locale,
  category,
  types,
  transports,
  saving,
  onSwitch,
  onSwitchAll,
}: {
  locale: LocaleCode;
  category: string;
  types: readonly NotificationTypeSetting[];
  transports: readonly string[];
  saving: boolean;
  onSwitch: (typeId: string, transport: string, on: boolean) => void;
  onSwitchAll: (transport: string) => void;
}) {
  const { colors } = useTheme();
  if (types.length === 0) return null;
  const nameOf = (transport: string) => t(locale, `notification.transport.${transport}`);
  const ownValue = t(locale, 'notification.settings.default');
  return (
    <SettingsSection
      title={t(locale, `notification.category.${category}`)}
      testID={`notifications-${category}`}
    >
      <View style={styles.chips}>
        {transports.map((transport) => (
          <Chip
            key={transport}
            kind="assist"
            size="sm"
            label={t(locale, 'notification.settings.enableAll', { transport: nameOf(transport) })}
            disabled={saving}
            onPress={() => onSwitchAll(transport)}
            testID={`notifications-${category}-all-${transport}`}
          />
        ))}
      </View>
      {types.map((type) => (
        <View key={type.typeId} style={styles.type}>
          <Text style={[Type.subMedium, { color: colors.text }]}>{type.label}</Text>
          {type.description !== '' && (
            <Text style={[Type.small, { color: colors.textMuted }]}>{type.description}</Text>
          )}
          {isLocked(type) && (
            <Text style={[Type.small, { color: colors.textMuted }]}>
              {t(locale, 'notification.settings.alwaysOn')}
            </Text>
          )}
          {type.transports
            .filter(({ transport }) => transports.includes(transport))
            .map((setting) => (
              <SwitchLine
                key={setting.transport}
                caption={nameOf(setting.transport) + (isDefaulted(setting) ? ` (${ownValue})` : '')}
                label={`${type.label}, ${nameOf(setting.transport)}`}
                on={setting.enabled}
                onTurn={(on) => onSwitch(type.typeId, setting.transport, on)}
                disabled={saving || isLocked(type)}
              />
            ))}
        </View>
      ))}
    </SettingsSection>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two, marginVertical: Spacing.two },
  type: { gap: Spacing.half, marginTop: Spacing.two },
});
