/*
 * Shows staff the facts about a request as a row of chips, and lets them close it as a duplicate
 * of another with the same title. There are two ways in: a list already has the facts on the post,
 * while a thread reads them from the server first. Both go through one wrapper that binds the
 * closing to the request's id, and end in the same chips. The chips hold no request state
 * themselves, so they can also be rendered without the closing action.
 */
import { StyleSheet, Text, View } from 'react-native';

import { useRead } from '../../core/state/useRead';
import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { getCommunityRequestRowAsStaff, type CommunityStaffRequestRow } from '../model/client/staffCalls';
import type { CommunityPost } from '../model/records/posts';
import {
  communityStaffCatalogStateLabelKey,
  communityStaffRequestFactsScope,
} from '../model/rules/staffRequests';
import { useCloseAsDuplicate } from './closeAsDuplicate';

/**
 * Both are optional: without `onOpenThread` a press on the twin's chip does nothing.
 */
type Actions = { onResolved?: () => void; onOpenThread?: (postId: string) => void };

/** What staff want to know before they answer a request. */
export function StaffRequestFactChips({
  locale,
  row,
  requestState,
  onOpenThread,
  onCloseAsDuplicate,
  busy = false,
}: {
  locale: LocaleCode;
  row: CommunityStaffRequestRow;
  requestState: string | null | undefined;
  onOpenThread?: (postId: string) => void;
  onCloseAsDuplicate?: (duplicateOfPostId: string) => void;
  busy?: boolean;
}) {
  const { colors } = useTheme();
  // Without a label key there is no catalog chip, and the checks below count it as missing.
  const catalogKey = communityStaffCatalogStateLabelKey(row.catalogState);
  const catalog = catalogKey && <FactChip label={t(locale, catalogKey)} />;
  // In this scope the other facts are left out even if the row has them, and without a catalog
  // chip nothing is rendered.
  if (communityStaffRequestFactsScope(requestState) === 'CATALOG_ONLY')
    return catalog && <View style={styles.row}>{catalog}</View>;

  // `joinCount` is compared with 0 wherever it is used, as a bare `joinCount &&` would put the
  // number 0 itself into the view.
  const { joinCount, sameTitleAsPostId: twin } = row;
  const declined = row.declinedBeforeCount ?? 0;
  // Avoids an empty row. With 0 joins, 0 earlier refusals, no catalog label and no twin, nothing
  // is rendered; one earlier refusal is enough to show it.
  if (!(joinCount > 0) && !catalog && !(declined > 0) && !twin) return null;
  return (
    <View style={styles.row} testID="staff-request-facts">
      {joinCount > 0 && (
        <FactChip label={t(locale, 'community.staff.requests.meToo', { count: joinCount })} />
      )}
      {catalog}
      {declined > 0 && (
        <FactChip label={t(locale, 'community.staff.requests.askedBefore', { count: declined })} />
      )}
      {twin && (
        <Pressable
          accessibilityRole="link"
          hitSlop={TWIN_SLOP}
          onPress={() => onOpenThread?.(twin)}
          testID="staff-request-same-title"
          style={[styles.chip, { borderColor: colors.border }]}
        >
          <Text {...CHROME_TEXT} style={[styles.label, { color: colors.accent }]}>
            {t(locale, 'community.staff.requests.sameTitle')}
          </Text>
        </Pressable>
      )}
      {twin && onCloseAsDuplicate && (
        <Pressable
          accessibilityRole="button"
          accessibilityState={{ disabled: busy, busy }}
          disabled={busy}
          onPress={() => onCloseAsDuplicate(twin)}
          testID="staff-request-close-duplicate"
          style={[styles.button, busy && styles.busy]}
        >
          <Text {...CHROME_TEXT} style={[styles.label, { color: colors.text }]}>
            {t(locale, 'community.staff.requests.closeAsDuplicate')}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

function FactChip({ label }: { label: string }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.chip, { borderColor: colors.border }]}>
      <Text {...CHROME_TEXT} style={[styles.label, { color: colors.textSecondary }]}>
        {label}
      </Text>
    </View>
  );
}

/** Below a request in a list, whose record carries the facts. */
export function StaffFeedRequestFacts({
  post,
  ...rest
}: Actions & { locale: LocaleCode; post: CommunityPost }) {
  // The count comes from the post and is spread last, so it wins over one in `staffRequest`. A
  // post without a count goes in as 0.
  const { staffRequest, joinCount = 0, requestState, id } = post;
  if (!staffRequest) return null;
  return (
    <ClosableFacts {...rest} postId={id} row={{ ...staffRequest, joinCount }} requestState={requestState} />
  );
}

/** Below an open request in its thread, which has to ask for them. */
export function StaffRequestThreadFacts({
  postId,
  ...rest
}: Actions & { locale: LocaleCode; postId: string }) {
  const { locale } = rest;
  // The signal is passed on to the call, so that the read can abort it. A failed load has only a
  // warning text here and no message on the screen.
  const { value: row } = useRead(
    postId,
    (signal) => getCommunityRequestRowAsStaff(postId, { locale, signal }),
    {
      again: locale,
      warning: { namespace: 'CommunityStaffRequests', message: "the request's staff row did not load" },
    },
  );
  // Renders nothing until there is a row. The state is fixed to `OPEN` rather than read, so this
  // may only be mounted for a request that is open.
  return row && <ClosableFacts {...rest} postId={postId} row={row} requestState="OPEN" />;
}

/**
 * Joins the chips with the hook that closes the request. The hook is given the id of this request,
 * and the chip later passes the twin's id as the one it repeats. `onResolved` is taken out for the
 * hook and doesn't reach the chips.
 */
function ClosableFacts({
  locale,
  postId,
  onResolved,
  ...chips
}: Actions & {
  locale: LocaleCode;
  postId: string;
  row: CommunityStaffRequestRow;
  requestState: string | null | undefined;
}) {
  const { closeAsDuplicate, busy } = useCloseAsDuplicate(locale, postId, onResolved);
  return (
    <StaffRequestFactChips {...chips} locale={locale} onCloseAsDuplicate={closeAsDuplicate} busy={busy} />
  );
}

/**
 * The chip's least height, which the reach below is worked out from; change it here and the touch
 * areas follow.
 */
const CHIP_HEIGHT = 24;
/**
 * What a chip lacks above and below to be a full touch target. With a target of 44 it would be (44
 * - 24) / 2 = 10. Rounding up keeps an odd difference from falling short.
 */
const TWIN_REACH = Math.ceil((MIN_TOUCH_TARGET - CHIP_HEIGHT) / 2);
/**
 * Extends the touch area up and down only, so it doesn't reach over the neighbours in the same
 * line.
 */
const TWIN_SLOP = { top: TWIN_REACH, bottom: TWIN_REACH } as const;

/**
 * The button's negative margins take back what its height adds: with a target of 44 it would count
 * as 44 - 2 * 10 = 24 in the row, as a chip does.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: Spacing.two },
  chip: {
    maxWidth: '100%',
    minHeight: CHIP_HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: Spacing.two,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  // As tall as a finger, in a row that is as tall as its chips.
  button: {
    minHeight: MIN_TOUCH_TARGET,
    marginVertical: -TWIN_REACH,
    justifyContent: 'center',
    paddingHorizontal: Spacing.two,
  },
  busy: { opacity: 0.5 },
  label: { fontFamily: FontFamily.medium, fontSize: FontSize.caption },
});
