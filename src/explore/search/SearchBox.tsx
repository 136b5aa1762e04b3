/*
 * Draws the search field with its icon and, at the end, either the account button or the button
 * that clears the text. The text lives in the feed, not here: typing goes to feed.type, comes back
 * through the store subscription and redraws this component. Clearing goes through feed.search
 * with an empty string. The field's ref and its landing are shared with TabRootFieldFocus, which
 * decides when the cursor goes in.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type TextInput as PlatformTextInput } from 'react-native';

import {
  ACCOUNT_AFFORDANCE_BOX,
  ACCOUNT_OFFLINE_ICON_WIDTH,
  AccountAffordance,
} from '../../chrome/account/AccountAffordance';
import { createFieldLanding } from '../../chrome/screen/arrivalFocus';
import { useNotice } from '../../chrome/sheets/notice';
import { useStore } from '../../core/state/store';
import { CHROME_TEXT } from '../../design/chromeText';
import { designEl } from '../../design/elementIds';
import { HIDDEN } from '../../design/ghosts';
import { CloseIcon, SearchIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { focusSheetField, TextInput } from '../../design/textInput';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { SearchFeed } from './searchFeed';
import { TabRootFieldFocus } from './TabRootFieldFocus';

/**
 * A minimum height: the box may grow when its content does.
 */
export const SEARCH_BOX_HEIGHT = 52;

/**
 * A small reach beyond the clear button on all sides.
 */
const CLEAR_SLOP = 3;

/** The field. Only this much is drawn anew with each letter. */
export function SearchBox({
  locale,
  feed,
  account,
  onSubmit,
}: {
  locale: LocaleCode;
  /**
   * Must stay the same feed while its text is being edited, since value and onChangeText both hang
   * on it.
   */
  feed: SearchFeed;
  /** The account stands here while there is nothing to clear. */
  account: boolean;
  /**
   * Gets the text exactly as typed, with any spaces at its ends.
   */
  onSubmit: (text: string) => void;
}) {
  const { colors } = useTheme();
  // This subscription is what redraws the box per letter, so parents needn't read the text
  // themselves.
  const text = useStore(feed.text);
  const field = useRef<PlatformTextInput>(null);
  // The initializer makes one landing per mount. The field reports its layout to it and
  // TabRootFieldFocus waits on it, so both must hold the same object across redraws.
  const [landing] = useState(() => createFieldLanding());
  // Strict on purpose of the button: two spaces count as text here and can be cleared, whereas
  // TabRootFieldFocus gets the trimmed check and treats them as empty.
  const isEmpty = text === '';
  const { offline } = useNotice();
  // Reserved whether the account or the clear button stands there, so the field doesn't change its
  // width at the first letter. Offline, the account part needs room for one more icon.
  const trailingWidth = ACCOUNT_AFFORDANCE_BOX + (account && offline ? ACCOUNT_OFFLINE_ICON_WIDTH : 0);

  // Pressing the button can take the focus from the field, so it is put back for typing to go on.
  const clear = () => {
    feed.search('');
    focusSheetField(field.current);
  };
  return (
    <View
      testID={designEl('searchBox')}
      style={[styles.box, { borderColor: colors.border, backgroundColor: colors.surfaceElevated }]}
    >
      <SearchIcon size={20} color={colors.textSecondary} />
      <TabRootFieldFocus field={field} empty={text.trim() === ''} landing={landing} />
      <TextInput
        {...CHROME_TEXT}
        ref={field}
        onLayout={landing.onLayout}
        value={text}
        onChangeText={feed.type}
        onSubmitEditing={() => onSubmit(text)}
        placeholder={t(locale, 'catalog.search.placeholder')}
        placeholderTextColor={colors.textMuted}
        accessibilityLabel={t(locale, 'catalog.search.heading')}
        returnKeyType="search"
        enterKeyHint="search"
        autoCapitalize="none"
        autoCorrect={false}
        style={[styles.field, { color: colors.text }, isEmpty && !account && styles.roomy]}
      />
      <View testID="search-trailing" style={[styles.trailing, { minWidth: trailingWidth }]}>
        {account && isEmpty ? (
          <AccountAffordance size="compact" />
        ) : (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={t(locale, 'catalog.search.clear')}
            {...(isEmpty && HIDDEN)}
            disabled={isEmpty}
            ripple="borderless"
            hitSlop={CLEAR_SLOP}
            onPress={clear}
            testID="search-clear"
            style={[styles.clear, isEmpty && styles.unseen]}
          >
            <CloseIcon size={24} color={colors.textSecondary} />
          </Pressable>
        )}
      </View>
    </View>
  );
}

/**
 * The clear button stays mounted when there is no text, but is transparent, disabled and hidden
 * from touch. The negative margin of roomy lets the field reach over that spot. The minWidth of 0
 * allows the field to shrink below its content's width.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: SEARCH_BOX_HEIGHT,
    paddingStart: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.xl,
  },
  field: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingVertical: 0,
    fontFamily: FontFamily.regular,
    fontSize: 17,
    // The cursor shows the focus, and the box has a frame already. Browsers ignore the width of their own ring.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  // While nothing can be cleared, the placeholder has that room, too.
  roomy: { marginEnd: -ACCOUNT_AFFORDANCE_BOX },
  trailing: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  clear: {
    width: ACCOUNT_AFFORDANCE_BOX,
    height: ACCOUNT_AFFORDANCE_BOX,
    alignItems: 'center',
    justifyContent: 'center',
  },
  unseen: { opacity: 0, pointerEvents: 'none' },
});
