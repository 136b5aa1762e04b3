/*
 * Shows the bar for selecting rows: close, the count, select all and the actions given to it. One
 * body serves two places. Where the screen has a native header, the bar is installed there through
 * header options and reads its props from a store; otherwise it is drawn over the top of the
 * screen. Both appear only while the selection is `selecting`.
 */
import { useLayoutEffect, useState } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';

import { CheckDisc } from '../../chrome/controls/tabsAndSwitch';
import { APP_BAR_HEIGHT, appBarInsetHeight } from '../../chrome/header/AppBar';
import type { ScreenAction } from '../../chrome/header/ScreenHeader';
import { useScreenHeader } from '../../chrome/screen/screenRoles';
import { createStore, useStore, type Store } from '../../core/state/store';
import { CHROME_TEXT } from '../../design/chromeText';
import { useSafeArea } from '../../design/contentInsets';
import { CloseIcon, SelectAllIcon, type NamedIcon } from '../../design/icons';
import { Pressable, type AppPressableProps } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { ListSelection } from './selection';

/**
 * A destructive action is drawn in the danger colour and gives a warning haptic instead of a tap.
 */
export type SelectionAction = ScreenAction & { destructive?: boolean };

export type SelectionTopBarProps = {
  locale: LocaleCode;
  selection: ListSelection;
  /** How many rows could be selected now. */
  total: number;
  actions: readonly SelectionAction[];
  /** An action is under way: no other may start. */
  busy?: boolean;
  testID: string;
};

/**
 * Includes the safe area, because the bar takes this as its whole height and pads its top by the
 * same inset. With an inset of 50 the header is 50 taller than the app bar, and the buttons keep
 * the app bar's height.
 */
export function nativeHeaderHeight(topInset: number): number {
  return topInset + APP_BAR_HEIGHT;
}

/** The bar of a list whose rows are being selected: in place of a native header, else over the top of the screen. */
export function SelectionTopBar(props: SelectionTopBarProps) {
  const { selecting } = props.selection;
  const { top } = useSafeArea();
  const header = useScreenHeader();

  // The native header is drawn outside the screen, so the bar in it reads its inputs from a store.
  const [inputs] = useState(() => createStore(props));
  // Has no dependency list on purpose: every render must pass its props on, or the header would
  // show an old count. It stands before the next effect, so the store is already current when the
  // header bar is installed.
  useLayoutEffect(() => inputs.set(props));
  // Depends on whether rows are being selected, not on the count or actions, so ticking a row
  // updates the store without setting the header options again.
  useLayoutEffect(() => {
    if (!header || !selecting) return;
    header.setOptions({
      header: () => <HeaderSelectionBar inputs={inputs} height={nativeHeaderHeight(top)} topInset={top} />,
    });
    // Takes the bar out when selecting ends or the screen unmounts. It also runs when the top
    // inset changes, just before the bar is installed with its new height.
    return () => header.setOptions({ header: undefined });
  }, [header, selecting, top, inputs]);

  // Returns only after all hooks have run, as their order must be the same in every render. With a
  // native header there is nothing to draw here, even while selecting.
  if (header || !selecting) return null;
  return (
    <SelectionBarBody {...props} style={[styles.over, { height: appBarInsetHeight(top), paddingTop: top }]} />
  );
}

export function HeaderSelectionBar({
  inputs,
  height,
  topInset,
}: {
  inputs: Store<SelectionTopBarProps>;
  height: number;
  topInset: number;
}) {
  // Subscribes to the store, so each `set` redraws the bar even though the header options stay the
  // same.
  return <SelectionBarBody {...useStore(inputs)} style={{ height, paddingTop: topInset }} />;
}

export function SelectionBarBody({
  locale,
  selection,
  total,
  actions,
  busy = false,
  testID,
  style,
}: SelectionTopBarProps & { style?: StyleProp<ViewStyle> }) {
  const { colors } = useTheme();
  const { count, exit, selectAll } = selection;
  // Select all is offered only while something is left to select: at 3 of 5 it shows, at 5 of 5 it
  // goes. `busy` disables every button, close included, so the selection can't be left from here
  // during an action. The caller's style comes last, so its height and padding win over the bar's
  // own.
  return (
    <View
      testID={testID}
      style={[
        styles.bar,
        { borderBottomColor: colors.divider, backgroundColor: colors.surfaceElevated },
        style,
      ]}
    >
      <BarButton
        icon={CloseIcon}
        label={t(locale, 'common.close')}
        onPress={exit}
        disabled={busy}
        testID={`${testID}-close`}
      />
      <Text
        {...CHROME_TEXT}
        accessibilityRole="header"
        aria-live="polite"
        numberOfLines={1}
        style={[styles.count, { color: colors.text }]}
        testID={`${testID}-count`}
      >
        {t(locale, 'library.watchlist.selectedCount', { count: String(count) })}
      </Text>
      {count < total && (
        <BarButton
          icon={SelectAllIcon}
          label={t(locale, 'library.watchlist.selectAll')}
          onPress={selectAll}
          disabled={busy}
          testID={`${testID}-select-all`}
        />
      )}
      {actions.map(({ key, destructive = false, disabled = false, ...action }) => (
        <BarButton
          key={key}
          testID={`${testID}-${key}`}
          {...action}
          color={destructive ? colors.danger : colors.text}
          haptic={destructive ? 'warning' : 'tap'}
          disabled={busy || disabled}
          style={(busy || disabled) && styles.disabled}
        />
      ))}
    </View>
  );
}

function BarButton({
  icon: ButtonIcon,
  label,
  color,
  disabled,
  style,
  ...press
}: Pick<AppPressableProps, 'haptic' | 'disabled' | 'testID'> & {
  icon: NamedIcon;
  label: string;
  onPress: () => void;
  color?: string;
  style?: StyleProp<ViewStyle>;
}) {
  const { colors } = useTheme();
  // `disabled` is kept out of `press` because it is needed twice, for the press and for the
  // accessibility state, where undefined must become false.
  return (
    <Pressable
      {...press}
      ripple="borderless"
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: disabled === true }}
      disabled={disabled}
      style={[styles.button, style]}
    >
      <ButtonIcon size={24} color={color ?? colors.text} />
    </Pressable>
  );
}

/** The tick of a row that can be selected; the row around it takes the press. */
export function SelectionCheck({ on, testID }: { on: boolean; testID?: string }) {
  return (
    <View style={styles.check}>
      <CheckDisc on={on} testID={testID} />
    </View>
  );
}

/**
 * `over` takes the bar out of the layout, so the list beneath doesn't move when selecting starts.
 * `check` lets touches through, which is how the row gets the press.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: Spacing.one,
    borderBottomWidth: HAIRLINE,
  },
  over: { position: 'absolute', top: 0, start: 0, end: 0, zIndex: 10, elevation: 4 },
  count: {
    flex: 1,
    marginStart: Spacing.one,
    fontFamily: FontFamily.semibold,
    fontSize: FontSize.body,
  },
  button: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disabled: { opacity: 0.38 },
  check: { justifyContent: 'center', marginEnd: Spacing.two, pointerEvents: 'none' },
});
