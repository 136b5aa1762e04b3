/*
 * Fills the native header of a screen with its title and its action buttons. Both hooks write to
 * the header from layout effects that depend on what is shown, not on objects made anew in each
 * render, so a redraw with the same content leaves the header alone. Button presses go through a
 * ref to the newest actions. Where `useScreenHeader` gives null, the title hook does nothing and
 * the actions hook returns false.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import type { NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Type } from '../../design/theme/tokens';
import { useScreenHeader } from '../screen/screenRoles';

export type ScreenAction = {
  /**
   * Must be unique among the actions: it is the React key, it finds the handler at press time, and
   * it names the button for tests when no `testID` is given.
   */
  key: string;
  label: string;
  icon: NamedIcon;
  onPress: () => void;
  disabled?: boolean;
  testID?: string;
};

export const HEADER_ACTION_SIZE = MIN_TOUCH_TARGET;
export const DEFAULT_HEADER_RIGHT = () => null;
/** A platform's header never grows: with large text, two lines of title would push the subtitle out of it. */
const ROOM_ABOVE_SUBTITLE = 41;

/** Names a pushed screen in its header; without a title the one before stays. */
export function useScreenTitle(
  title: string | null,
  subtitle?: string | null,
  { titleLines = 1 }: { titleLines?: number } = {},
): void {
  const header = useScreenHeader();
  useLayoutEffect(() => {
    // There is no cleanup either, so a title that is briefly null while loading doesn't blank the
    // header.
    if (!header || !title) return;
    header.setOptions(titleOptions(title, subtitle, titleLines));
  }, [header, title, subtitle, titleLines]);
}

export function titleOptions(title: string, subtitle: string | null | undefined, titleLines: number) {
  // `headerTitle` is set to undefined on purpose: leaving it out would keep a block set earlier,
  // with its old subtitle.
  if (!subtitle && titleLines === 1) return { title, headerTitle: undefined };
  // The block is a new function each time, so `says` carries its content as text that can be
  // compared. A missing and an empty subtitle both become null: title "A" with two lines gives
  // ["A",null,2].
  const block = () => <HeaderTitle title={title} subtitle={subtitle} titleLines={titleLines} />;
  return {
    title,
    headerTitle: Object.assign(block, { says: JSON.stringify([title, subtitle || null, titleLines]) }),
  };
}

export function HeaderTitle({
  title,
  subtitle,
  titleLines = 1,
}: {
  title: string;
  subtitle?: string | null;
  titleLines?: number;
}) {
  const { colors } = useTheme();
  // Never goes back to false. One line is lower again, and a reset on that would bring the second
  // line back and let the layout swing between the two.
  const [isTooTall, setTooTall] = useState(false);
  return (
    <View
      accessible
      accessibilityRole="header"
      aria-label={subtitle ? `${title}, ${subtitle}` : title}
      style={styles.titleBlock}
    >
      <Text
        {...CHROME_TEXT}
        numberOfLines={subtitle && isTooTall ? 1 : titleLines}
        onLayout={({ nativeEvent }) => {
          // Two lines of 20 make 40 and fit; enlarged text that measures 44 does not, and the
          // title drops to one line if there is a subtitle to protect.
          if (nativeEvent.layout.height > ROOM_ABOVE_SUBTITLE) setTooTall(true);
        }}
        ellipsizeMode="tail"
        style={[titleLines > 1 ? styles.tallTitle : styles.title, { color: colors.text }]}
      >
        {title}
      </Text>
      {subtitle ? (
        <Text
          {...CHROME_TEXT}
          numberOfLines={1}
          ellipsizeMode="tail"
          style={[styles.subtitle, { color: colors.textSecondary }]}
        >
          {subtitle}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * Puts actions at the end of a pushed screen's header. False where the screen has no such header and draws its
 * actions itself.
 */
export function useScreenActions(actions: readonly ScreenAction[] | null): boolean {
  const header = useScreenHeader();
  const latest = useRef<readonly ScreenAction[]>([]);
  // Runs in every render and before the effect below, so a header drawn because of that effect
  // already reads the new list.
  useLayoutEffect(() => {
    latest.current = actions ?? [];
  });

  // Screens redraw often and their header must not: only what it shows sets it anew, a press finds the newest handler.
  const shown = describe(actions ?? []);
  useLayoutEffect(() => {
    if (!header) return;
    // Covers both null and an empty list. The shared default draws nothing and clears buttons that
    // may stand there.
    if (!shown) {
      header.setOptions({ headerRight: DEFAULT_HEADER_RIGHT });
      return;
    }
    const read = () => latest.current;
    header.setOptions({ headerRight: () => <HeaderActions read={read} /> });
    return () => header.setOptions({ headerRight: DEFAULT_HEADER_RIGHT });
  }, [header, shown]);

  // Depends on the header alone: a screen with a header gets true even when it has no actions.
  return header !== null;
}

/**
 * Icons are components and can't be written into JSON, so each gets a number on first sight. The
 * map holds them weakly and doesn't keep an unused icon alive.
 */
const iconIds = new WeakMap<NamedIcon, number>();
let lastIconId = 0;

function iconId(icon: NamedIcon): number {
  const id = iconIds.get(icon) ?? ++lastIconId;
  iconIds.set(icon, id);
  return id;
}

/**
 * Two lists with the same text look the same in the header. `onPress` is left out, since a new
 * handler alone must not set the header again. An action "edit" whose icon was the first seen
 * gives [["edit","Edit",false,1,""]]; no actions give an empty text, which the effect tests for.
 */
function describe(actions: readonly ScreenAction[]): string {
  if (actions.length === 0) return '';
  return JSON.stringify(
    actions.map(({ key, label, disabled = false, icon, testID = '' }) => [
      key,
      label,
      disabled,
      iconId(icon),
      testID,
    ]),
  );
}

/**
 * Takes a reader instead of a list, so that a press looks up the current action by its key. If
 * that action has gone in the meantime, the press does nothing.
 */
export function HeaderActions({ read }: { read: () => readonly ScreenAction[] }) {
  const { colors } = useTheme();
  return (
    <View style={styles.actions}>
      {read().map(({ key, label, icon: ActionIcon, disabled = false, testID = `header-action-${key}` }) => (
        <Pressable
          key={key}
          ripple="borderless"
          role="button"
          aria-label={label}
          disabled={disabled}
          onPress={() =>
            read()
              .find((action) => action.key === key)
              ?.onPress()
          }
          style={[styles.action, disabled && styles.disabled]}
          testID={testID}
        >
          <ActionIcon size={24} color={colors.text} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  titleBlock: { flexShrink: 1, minWidth: 0, justifyContent: 'center' },
  title: { fontFamily: FontFamily.semibold, fontSize: FontSize.headerTitle },
  tallTitle: { fontFamily: FontFamily.medium, fontSize: FontSize.body, lineHeight: 20 },
  subtitle: { ...Type.small, fontSize: FontSize.headerSubtitle },
  actions: { flexDirection: 'row', alignItems: 'center' },
  action: {
    minWidth: HEADER_ACTION_SIZE,
    minHeight: HEADER_ACTION_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disabled: { opacity: 0.38 },
});
