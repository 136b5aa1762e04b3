import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { AsyncBoundary } from '../../design/AsyncBoundary';
import { textLineHeight } from '../../design/bones';
import { CHROME_TEXT } from '../../design/chromeText';
import { HIDDEN, repeat } from '../../design/ghosts';
import { ListDivider } from '../../design/rows';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CatalogList } from '../../lists/CatalogList';
import { PaneMore } from '../../lists/paged/PaneFooter';
import type { Inbox } from './inboxPages';

/** As tall as the outlined caption that it stands for. */
export const INBOX_PILL_GHOST_PX = textLineHeight(FontSize.caption) + 4 + 2 * HAIRLINE;

export type InboxPanelProps = {
  locale: LocaleCode;
  topInset?: number;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  /** Above the heading. */
  header?: ReactNode;
};

const FIRST_GHOSTS = 4;
const NEXT_GHOSTS = 2;

/** The frame of a member's inbox lists: what was read stays in sight, whatever becomes of a later read. */
export function InboxList<T extends { postId: string }, Next>({
  locale,
  topInset = 0,
  onScroll,
  header,
  inbox,
  texts,
  ghost,
  renderItem,
  testID,
}: InboxPanelProps & {
  inbox: Inbox<T, Next>;
  /** Message keys. */
  texts: { heading: string; headingCount: string; empty: string };
  ghost: ReactNode;
  renderItem: (item: T) => ReactNode;
  testID: string;
}) {
  const { colors } = useTheme();
  const { phase, held, reading, error, moreError } = inbox;
  const items = held?.items ?? [];
  const total = held?.total ?? 0;
  const failure = phase === 'error' ? error : moreError;
  const heading = total > 0 ? t(locale, texts.headingCount, { count: total }) : t(locale, texts.heading);
  return (
    <CatalogList
      testID={testID}
      locale={locale}
      data={items}
      keyExtractor={({ postId }) => postId}
      renderItem={renderItem}
      divided
      header={
        <>
          {header}
          <Text {...CHROME_TEXT} accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
            {heading}
          </Text>
        </>
      }
      topInset={topInset}
      onScroll={onScroll}
      onEndReached={inbox.loadMore}
      loadingMore={phase === 'ready' && reading === 'more'}
      exhausted={phase !== 'ready' || held?.next == null}
      footerGhost={<Ghosts rows={NEXT_GHOSTS} ghost={ghost} joined />}
      refreshing={phase === 'loading' && items.length > 0}
      onRefresh={inbox.retry}
      footer={
        items.length > 0 && failure !== null ? (
          <PaneMore
            locale={locale}
            moreError={failure}
            onRetry={phase === 'error' ? inbox.retry : inbox.retryMore}
            testID={`${testID}-more`}
          />
        ) : undefined
      }
      empty={
        <AsyncBoundary
          phase={phase === 'ready' ? 'empty' : phase}
          locale={locale}
          errorMessage={error}
          onRetry={inbox.retry}
          emptyMessage={t(locale, texts.empty)}
          loading={<Ghosts rows={FIRST_GHOSTS} ghost={ghost} />}
        />
      }
    />
  );
}

function Ghosts({ rows, ghost, joined = false }: { rows: number; ghost: ReactNode; joined?: boolean }) {
  return (
    <View {...HIDDEN} testID="inbox-ghost">
      {repeat(rows, (index) => (
        <View key={index}>
          {(joined || index > 0) && <ListDivider />}
          <View style={styles.ghost}>{ghost}</View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { fontFamily: FontFamily.semibold, fontSize: FontSize.body, paddingVertical: Spacing.three },
  ghost: { gap: Spacing.two, paddingVertical: Spacing.three },
});
