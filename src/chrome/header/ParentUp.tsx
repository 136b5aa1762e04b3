/*
 * Offers a link up to a parent title, either as an arrow in the native header or as a small disc
 * where the component stands. With a header it renders nothing itself and sets the header's
 * options in a layout effect, undoing them when it goes. Both forms take role, label, touch reach
 * and test id from one helper, so they behave alike.
 */
import { useLayoutEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { ArrowBackIcon, ChevronBackIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useScreenHeader } from '../screen/screenRoles';

export type ParentUpProps = {
  locale: LocaleCode;
  /**
   * Never drawn; it only goes into the spoken label, and not even there when `accessibilityLabel`
   * is given.
   */
  parentTitle: string;
  onPress: () => void;
  testID?: string;
  accessibilityLabel?: string;
};

/** The way up to the title that a screen hangs under: in the native header where there is one, else a disc in place. */
export function ParentUp(props: ParentUpProps) {
  const header = useScreenHeader();
  const { locale, parentTitle, onPress, testID, accessibilityLabel } = props;

  // Callers often pass a new function with each render. Kept in a ref, it stays out of the
  // effect's dependencies below, so the header isn't set again for it.
  const latestPress = useRef(onPress);
  useLayoutEffect(() => {
    latestPress.current = onPress;
  });

  useLayoutEffect(() => {
    if (!header) return;
    header.setOptions({
      headerBackVisible: false,
      // Reads the ref at the moment of the press; passing `onPress` straight in would freeze the
      // handler of the render that last set the header.
      headerLeft: () => (
        <HeaderUp
          {...{ locale, parentTitle, testID, accessibilityLabel }}
          onPress={() => latestPress.current()}
        />
      ),
    });
    // Gives the header its own back button again, on unmount and also just before a changed label
    // or title is set.
    return () => header.setOptions({ headerBackVisible: true, headerLeft: undefined });
  }, [header, locale, parentTitle, testID, accessibilityLabel]);

  return header ? null : <ParentBackDisc {...props} />;
}

/**
 * The test id falls back to the same name in both forms, so a test needn't know which one is
 * drawn.
 */
function parentLink({ locale, parentTitle, onPress, testID, accessibilityLabel }: ParentUpProps) {
  return {
    role: 'link',
    'aria-label': accessibilityLabel ?? t(locale, 'catalog.backToTitle', { title: parentTitle }),
    ripple: 'borderless',
    hitSlop: Spacing.two,
    onPress,
    testID: testID ?? 'parent-back-disc',
  } as const;
}

export function HeaderUp(props: ParentUpProps) {
  const { colors } = useTheme();
  return (
    <Pressable {...parentLink(props)} style={styles.up}>
      <ArrowBackIcon size={24} color={colors.text} />
    </Pressable>
  );
}

export function ParentBackDisc(props: ParentUpProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      {...parentLink(props)}
      style={[styles.disc, { borderColor: colors.border, backgroundColor: colors.surface }]}
    >
      <ChevronBackIcon size={20} color={colors.textSecondary} />
    </Pressable>
  );
}

/**
 * The disc is only 34 wide, and the shared `hitSlop` extends its touch area; the header's arrow
 * has a box of at least 48.
 */
const styles = StyleSheet.create({
  up: { minWidth: 48, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  disc: {
    width: 34,
    height: 34,
    borderRadius: Radius.full,
    borderWidth: HAIRLINE,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
