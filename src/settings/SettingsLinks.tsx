import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { SettingsSection } from '../chrome/settings/settingsSections';
import { openDoor, settingsDoors, type SettingsDoor } from '../core/routes/doors';
import { useAuth } from '../core/session/authContext';
import { ChevronForwardIcon, type NamedIcon } from '../design/icons';
import { Pressable } from '../design/Pressable';
import { ListRow } from '../design/rows';
import { useTheme } from '../design/theme/ThemeProvider';
import { Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { useLocaleRouter } from '../navigation/localeRouter';
import {
  SETTINGS_DOOR_ROWS,
  SETTINGS_DOOR_SECTION_TITLES,
  SETTINGS_LINKS,
  SETTINGS_SECTION_TITLES,
} from './settingsLinkTable';

/** The pages of settings that this app has and this person may open, then the ways to help and legal texts. */
export function SettingsLinks({ locale, routes }: { locale: LocaleCode; routes: readonly string[] }) {
  const { app } = useTheme();
  const { push } = useLocaleRouter(locale);
  const isMember = useAuth().status === 'authenticated';
  const links = SETTINGS_LINKS.filter(
    ({ route, memberOnly }) => routes.includes(route) && (isMember || !memberOnly),
  );
  const doors = settingsDoors(app);

  return (
    <View>
      {Object.entries(SETTINGS_SECTION_TITLES).map(([section, titleKey]) => (
        <Section key={section} name={section} title={t(locale, titleKey)}>
          {links
            .filter((link) => link.section === section)
            .map(({ route, labelKey, descKey, icon }) => (
              <Row
                key={route}
                label={t(locale, labelKey)}
                description={descKey && t(locale, descKey)}
                Icon={icon}
                danger={section === 'danger'}
                onPress={() => push(route)}
              />
            ))}
        </Section>
      ))}
      {Object.entries(SETTINGS_DOOR_SECTION_TITLES).map(([section, titleKey]) => (
        <Section key={section} name={section} title={t(locale, titleKey)}>
          {doors
            .filter(({ key }) => SETTINGS_DOOR_ROWS[key]?.section === section)
            .map((door) => (
              <DoorRow key={door.key} locale={locale} door={door} push={push} />
            ))}
        </Section>
      ))}
    </View>
  );
}

function Section({ name, title, children }: { name: string; title: string; children: ReactNode[] }) {
  return (
    children.length > 0 && (
      <SettingsSection title={title} testID={`settings-section-${name}`}>
        {children}
      </SettingsSection>
    )
  );
}

function DoorRow({
  locale,
  door: { key, labelKey, door },
  push,
}: {
  locale: LocaleCode;
  door: SettingsDoor;
  push: (path: string) => void;
}) {
  const look = SETTINGS_DOOR_ROWS[key];
  return (
    look && (
      <Row
        label={t(locale, labelKey)}
        description={look.descKey && t(locale, look.descKey)}
        Icon={look.icon}
        external={door.kind !== 'route'}
        onPress={() => void openDoor(door, { locale, push })}
        testID={key === 'help' ? 'settings-help' : `settings-door-${key}`}
      />
    )
  );
}

export function Row({
  label,
  description,
  Icon,
  danger = false,
  external = false,
  onPress,
  testID,
}: {
  label: string;
  description?: string;
  Icon: NamedIcon;
  danger?: boolean;
  /** Leads out of the app. */
  external?: boolean;
  onPress: () => void;
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole={external ? 'link' : 'button'}
      accessibilityLabel={label}
      accessibilityHint={description}
      onPress={onPress}
      testID={testID}
    >
      <ListRow
        title={label}
        titleLines={3}
        supporting={
          description && <Text style={[Type.small, { color: colors.textSecondary }]}>{description}</Text>
        }
        leading={<Icon size={24} color={danger ? colors.danger : colors.textSecondary} />}
        trailing={<ChevronForwardIcon size={24} color={colors.textMuted} />}
        divider={false}
        testID={testID && `${testID}-row`}
      />
    </Pressable>
  );
}
