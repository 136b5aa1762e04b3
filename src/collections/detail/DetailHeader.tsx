import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { UnderlineTabs } from '../../chrome/controls/tabsAndSwitch';
import { designEl } from '../../design/elementIds';
import { MoreIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CollectionHero } from './CollectionHero';
import type { CollectionDetail, DetailTab } from './useCollectionDetail';

/** All that stands above the titles. */
export function DetailHeader({
  detail,
  ownerMenu,
  startAll,
}: {
  detail: CollectionDetail;
  /** How the owner's menu is named, where no native header has it. */
  ownerMenu: string | null;
  startAll: ReactNode;
}) {
  const { locale, page, write, actions, titles, isOwner, hasWithdrawn, selection } = detail;
  const { colors } = useTheme();
  const { record, copy, coverPosters } = page;
  if (!record) return null;
  const said = (text: string | null, color = colors.textSecondary) =>
    text !== null && (
      <Text accessibilityLiveRegion="polite" style={[Type.caption, styles.said, { color }]}>
        {text}
      </Text>
    );
  const withdrawn =
    hasWithdrawn && copy
      ? t(locale, 'library.collections.withdrewToPrivate', { required: copy.publicMinimumMembers })
      : null;
  return (
    <View>
      <CollectionHero
        locale={locale}
        record={record}
        coverPosters={coverPosters}
        shareLink={actions.link}
        onShare={actions.share}
      />
      {said(write.problem, colors.danger)}
      {said(withdrawn)}
      {said(titles.summary)}
      {!isOwner || ownerMenu || startAll ? (
        <View style={styles.actions}>
          {startAll ? <View style={isOwner && styles.stretched}>{startAll}</View> : null}
          {isOwner ? (
            ownerMenu && <OwnerMenuButton detail={detail} label={ownerMenu} />
          ) : (
            <VisitorActions detail={detail} isSaved={record.isSaved} />
          )}
        </View>
      ) : (
        <View style={styles.noActions} />
      )}
      {isOwner && record.held === true && <HeldNotice locale={locale} onEdit={actions.edit} />}
      {isOwner && (
        <View style={styles.tabs}>
          <UnderlineTabs<DetailTab>
            tabs={[
              {
                value: 'titles',
                label: t(locale, 'library.collections.tabTitles'),
                testID: 'collection-titles',
              },
              {
                value: 'suggestions',
                label: t(locale, 'library.collections.suggestionsTitle'),
                testID: 'collection-suggestions',
              },
            ]}
            value={detail.tab}
            onChange={detail.setTab}
            disabled={selection.selecting}
            accessibilityLabel={record.title || t(locale, 'library.collections.tabTitles')}
          />
        </View>
      )}
      <View testID={designEl('collectionItems')} />
    </View>
  );
}

function VisitorActions({ detail, isSaved }: { detail: CollectionDetail; isSaved: boolean }) {
  const { locale, write, actions, signIn } = detail;
  const { colors } = useTheme();
  const disabled = write.busy || signIn.isPending;
  const button = (name: string, onPress: () => void) => (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={OUTLINE_REACH}
      onPress={onPress}
      style={[styles.outline, { borderColor: colors.border }, disabled && styles.dimmed]}
    >
      <Text style={[Type.smallSemibold, { color: colors.text }]}>
        {t(locale, `library.collections.${name}`)}
      </Text>
    </Pressable>
  );
  return (
    <>
      {button(
        isSaved ? 'unsave' : 'save',
        signIn.gate('library.signIn.saveCollection', () => actions.setSaved(!isSaved)),
      )}
      {button('fork', signIn.gate('library.signIn.forkCollection', actions.saveCopy))}
    </>
  );
}

function OwnerMenuButton({ detail, label }: { detail: CollectionDetail; label: string }) {
  const { write, selection, sheets } = detail;
  const { colors } = useTheme();
  const disabled = write.busy || selection.selecting;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ expanded: sheets.owner.isOpen, disabled }}
      disabled={disabled}
      onPress={() => sheets.owner.open(true)}
      style={[styles.menu, { borderColor: colors.border }, disabled && styles.dimmed]}
    >
      <MoreIcon size={20} color={colors.text} />
    </Pressable>
  );
}

/** Somebody has to look at the collection's words first. */
function HeldNotice({ locale, onEdit }: { locale: LocaleCode; onEdit: () => void }) {
  const { colors } = useTheme();
  const words = (key: string) => t(locale, `library.collections.held.${key}`);
  return (
    <View accessibilityRole="summary" style={[styles.held, { borderColor: colors.border }]}>
      <Text style={[Type.smallSemibold, { color: colors.text }]}>{words('title')}</Text>
      <Text style={[Type.small, { color: colors.textSecondary }]}>{words('body')}</Text>
      <Pressable
        accessibilityRole="link"
        onPress={onEdit}
        hitSlop={{ top: Spacing.two, bottom: Spacing.two }}
        style={styles.heldEdit}
      >
        <Text style={[Type.small, styles.underlined, { color: colors.text }]}>{words('edit')}</Text>
      </Pressable>
    </View>
  );
}

const OUTLINE_REACH = { top: Spacing.two, bottom: Spacing.two };

const styles = StyleSheet.create({
  said: { marginTop: Spacing.two },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: Spacing.two,
    marginVertical: Spacing.three,
  },
  noActions: { height: Spacing.three },
  stretched: { flex: 1 },
  outline: {
    paddingHorizontal: Spacing.three,
    paddingVertical: Spacing.two,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  menu: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    marginStart: 'auto',
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  dimmed: { opacity: 0.5 },
  held: {
    gap: Spacing.one,
    padding: Spacing.three,
    marginBottom: Spacing.two,
    borderWidth: HAIRLINE,
    borderRadius: Radius.md,
  },
  heldEdit: {
    alignSelf: 'flex-start',
    minHeight: MIN_TOUCH_TARGET - 2 * Spacing.two,
    justifyContent: 'center',
  },
  underlined: { textDecorationLine: 'underline' },
  tabs: { marginBottom: Spacing.three },
});
