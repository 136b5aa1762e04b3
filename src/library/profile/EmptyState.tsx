import type { ComponentType } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { localePath, ROUTES } from '../../core/routes/routePaths';
import { CHROME_TEXT } from '../../design/chromeText';
import { HIDDEN } from '../../design/ghosts';
import { ChatBubbleIcon, type IconProps } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';

/** In place of a list that has nothing yet: what will stand there, and how to begin. */
export function EmptyState({
  Icon,
  title,
  body,
  action,
  testID = 'empty-state',
}: {
  Icon: ComponentType<IconProps>;
  title: string;
  body?: string;
  action?: { label: string; onPress: () => void };
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <View style={styles.column} testID={testID}>
      <View {...HIDDEN} testID={`${testID}-icon`}>
        <Icon size={40} color={colors.textMuted} />
      </View>
      <Text
        accessibilityRole="header"
        style={[styles.title, { color: colors.text }]}
        testID={`${testID}-title`}
      >
        {title}
      </Text>
      {body && (
        <Text style={[styles.body, { color: colors.textSecondary }]} testID={`${testID}-body`}>
          {body}
        </Text>
      )}
      {action && (
        <Pressable
          accessibilityRole="button"
          onPress={action.onPress}
          style={({ pressed }) => [styles.button, actionFill(colors, pressed)]}
          testID={`${testID}-cta`}
        >
          <Text {...CHROME_TEXT} style={[styles.buttonLabel, actionLabel(colors)]}>
            {action.label}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

type WritingProps = { locale: LocaleCode; kind: 'posts' | 'replies'; testID: string };

/** Invites a member to write their first post or reply. */
export function OwnEmptyState({ locale, kind, testID }: WritingProps) {
  const text = (part: string) => t(locale, `library.myList.empty.${kind}.${part}`);
  return (
    <EmptyState
      Icon={ChatBubbleIcon}
      title={text('title')}
      body={text('body')}
      action={{
        label: text('cta'),
        onPress: () => appRouter.navigate(localePath(locale, ROUTES.COMMUNITY)),
      }}
      testID={testID}
    />
  );
}

export function VisitorEmptyState({ locale, kind, testID }: WritingProps) {
  return (
    <EmptyState Icon={ChatBubbleIcon} title={t(locale, `library.profile.${kind}Empty`)} testID={testID} />
  );
}

const styles = StyleSheet.create({
  column: {
    alignItems: 'center',
    gap: Spacing.two,
    paddingHorizontal: Spacing.four,
    paddingVertical: Spacing.five,
  },
  title: { fontFamily: FontFamily.semibold, fontSize: FontSize.body, textAlign: 'center' },
  body: { ...Type.small, lineHeight: 20, textAlign: 'center' },
  button: {
    minHeight: MIN_TOUCH_TARGET,
    marginTop: Spacing.two,
    paddingHorizontal: Spacing.four,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.lg,
  },
  buttonLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
