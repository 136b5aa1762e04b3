/*
 * Lays out a settings page as a centred, scrolling column with a heading, room for the keyboard
 * and, where wanted, pull to refresh. Real pages and the placeholders shown before the signed-in
 * person is known go through the same scroll layout, so content replaces its placeholder in the
 * same place. Inside it, each part of the content can show its own loading, failed or ready state.
 * The two builder functions return components and are meant to be called once for each screen,
 * outside rendering.
 */
import { useRef, type ReactElement, type ReactNode } from 'react';
import { KeyboardAvoidingView, ScrollView, StyleSheet, Text, View, type ViewProps } from 'react-native';

import { AsyncBoundary, type AsyncPhase } from '../../design/AsyncBoundary';
import { TextBone } from '../../design/bones';
import { useSafeArea } from '../../design/contentInsets';
import { SettingsGhost } from '../../design/pageGhosts';
import { screenKeyboardBehavior, useWindowKeyboardOffset } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../design/theme/tokens';
import { RefreshControl } from '../../device/RefreshControl';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useInTabStack, useOwnPageHeading } from '../screen/screenRoles';

/**
 * On wider windows the column stops growing here and stays centred; the side padding is part of
 * this width.
 */
export const SETTINGS_COLUMN_MAX_PX = 720;

export type SettingsScreenProps = { locale: LocaleCode; topInset?: number };

/**
 * Draws the title only where no native header shows it; on a pushed screen the description may
 * stand alone, and without one the whole head is left out so that it adds no gap.
 */
export function SettingsScroll({
  title,
  description,
  topInset = 0,
  refreshing = false,
  onRefresh,
  children,
  testID,
}: {
  title: string;
  description?: string;
  /** What the app's bar covers at the top. */
  topInset?: number;
  refreshing?: boolean;
  onRefresh?: () => void;
  /**
   * Laid out directly in the column, so its gap separates each child from the next.
   */
  children?: ReactNode;
  testID?: string;
}) {
  const { colors } = useTheme();
  const { bottom } = useSafeArea();
  const inTabStack = useInTabStack();
  const ownHeading = useOwnPageHeading();
  const page = useRef<View>(null);
  // The hook gets the outer view's ref and its layout events, and the offset it returns goes to
  // the keyboard view. Ref and `onLayout` therefore have to stay on the same view.
  const keyboard = useWindowKeyboardOffset(page);

  // Taps on buttons still work while the keyboard is open, because the scroll view leaves handled
  // taps to its children. The refresh control exists only with `onRefresh` and starts below the
  // covered top. Outside the tabs the page adds the safe area's bottom inset to its own padding;
  // in a tab it doesn't.
  return (
    <View
      ref={page}
      onLayout={keyboard.onLayout}
      style={[styles.fill, { backgroundColor: colors.background }]}
    >
      <KeyboardAvoidingView
        behavior={screenKeyboardBehavior()}
        keyboardVerticalOffset={keyboard.offset}
        style={styles.fill}
        testID={testID ? `${testID}-keyboard` : undefined}
      >
        <ScrollView
          keyboardShouldPersistTaps="handled"
          refreshControl={
            onRefresh && (
              <RefreshControl refreshing={refreshing} onRefresh={onRefresh} progressViewOffset={topInset} />
            )
          }
          style={styles.fill}
          contentContainerStyle={[
            styles.column,
            { paddingTop: topInset + Spacing.three, paddingBottom: Spacing.five + (inTabStack ? 0 : bottom) },
          ]}
          testID={testID}
        >
          {(ownHeading || !!description) && (
            <View style={styles.head}>
              {ownHeading && (
                <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
                  {title}
                </Text>
              )}
              {!!description && <Text style={[Type.small, { color: colors.textMuted }]}>{description}</Text>}
            </View>
          )}
          {children}
        </ScrollView>
      </KeyboardAvoidingView>
    </View>
  );
}

/** A settings page's content: its placeholder, a failure with the way out of it, or what was read. */
export function Loaded({
  locale,
  phase,
  error,
  onRetry,
  ghost = <PlainGhost />,
  children,
}: {
  locale: LocaleCode;
  phase: AsyncPhase;
  error?: string | null;
  onRetry?: () => void;
  /**
   * Replace it where the content has another shape than plain settings rows.
   */
  ghost?: ReactNode;
  children?: ReactNode;
}) {
  return (
    <AsyncBoundary phase={phase} locale={locale} errorMessage={error} onRetry={onRetry} loading={ghost}>
      {children}
    </AsyncBoundary>
  );
}

type FrameProps = SettingsScreenProps & {
  /** Lets the person pull the page down to read it again. */
  refresh?: { refreshing: boolean; onRefresh: () => void };
  children?: ReactNode;
};

/** Builds the page around a screen's content, which its loading page shares. */
export function settingsFrame(titleKey: string, descriptionKey: string, testID: string) {
  // Call the builder at module level: a call during rendering would make a new component type each
  // time, and React would then remount the page and lose its state. Without `refresh` the spread
  // adds nothing, so the page can't be pulled.
  return function SettingsFrame({ locale, topInset, refresh, children }: FrameProps) {
    return (
      <SettingsScroll
        title={t(locale, titleKey)}
        description={t(locale, descriptionKey)}
        topInset={topInset}
        {...refresh}
        testID={testID}
      >
        {children}
      </SettingsScroll>
    );
  };
}

/** Builds what stands in a screen's place until it is known who is signed in. */
export function settingsRouteGhost(
  titleKey: string,
  description: string | ((locale: LocaleCode) => string),
  ghosts: (locale: LocaleCode) => ReactElement[],
) {
  // A string is a translation key, while a function returns the finished text for the locale. Each
  // ghost gets its own loading boundary, as the sections of the real page can have.
  return function SettingsRouteGhostPage({ locale, topInset }: SettingsScreenProps) {
    return (
      <SettingsScroll
        title={t(locale, titleKey)}
        description={typeof description === 'string' ? t(locale, description) : description(locale)}
        topInset={topInset}
        testID="settings-route-ghost"
      >
        {ghosts(locale).map((ghost, place) => (
          <Loaded key={place} locale={locale} phase="loading" ghost={ghost} />
        ))}
      </SettingsScroll>
    );
  };
}

/**
 * A placeholder for a page whose title isn't known either: bars stand in for the heading and
 * description. It doesn't scroll, but shares the column and top padding with the real page.
 */
export function SettingsPageGhost({ topInset = 0 }: { topInset?: number }) {
  const ownHeading = useOwnPageHeading();
  return (
    <View style={[styles.column, { paddingTop: topInset + Spacing.three }]} testID="settings-page-ghost">
      {ownHeading && (
        <View testID="settings-page-ghost-title">
          <TextBone fontSize={FontSize.h2} width="46%" />
        </View>
      )}
      <TextBone fontSize={FontSize.small} width="78%" />
      <PlainGhost />
    </View>
  );
}

/** For sections and rows on a page of settings: they keep their own distance from its edges. */
export function ToTheEdges(view: ViewProps) {
  // The negative margin cancels the column's side padding exactly, so both must use the same
  // spacing. It comes after the spread and so replaces any `style` passed in.
  return <View {...view} style={styles.toTheEdges} />;
}

function PlainGhost() {
  return (
    <ToTheEdges>
      <SettingsGhost />
    </ToTheEdges>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: {
    width: '100%',
    maxWidth: SETTINGS_COLUMN_MAX_PX,
    alignSelf: 'center',
    gap: Spacing.three,
    paddingHorizontal: Spacing.three,
  },
  head: { gap: Spacing.one },
  title: { fontFamily: FontFamily.bold, fontSize: FontSize.h2 },
  toTheEdges: { marginHorizontal: -Spacing.three },
});
