import { StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { useScreenActions, useScreenTitle } from '../../chrome/header/ScreenHeader';
import { NotFoundCard } from '../../chrome/screen/NotFoundCard';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { MoreVertIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { collectionViewEvent, useRecordActivity } from '../../library/activity/events';
import { CollectionDetailLoadingPage, type StartAllSlot } from './CollectionDetailGhost';
import { DetailHeader } from './DetailHeader';
import { DetailList } from './DetailList';
import { DetailSheets } from './DetailSheets';
import { useCollectionDetail, type DetailTab } from './useCollectionDetail';

type DetailProps = {
  locale: LocaleCode;
  collectionId: string;
  topInset?: number;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  pageSize?: number;
  renderStartAll?: StartAllSlot;
  initialTab?: DetailTab;
  /** Keeps the look at it in the member's history. */
  recordActivity?: boolean;
};

/** A collection: to look at and to save for everybody, and to look after for its owner. */
export function CollectionDetailScreen(props: DetailProps) {
  return <DetailPage key={props.collectionId} {...props} />;
}

function DetailPage({
  locale,
  collectionId,
  topInset = 0,
  onScroll,
  pageSize = 20,
  renderStartAll,
  initialTab = 'titles',
  recordActivity = false,
}: DetailProps) {
  const { colors } = useTheme();
  const detail = useCollectionDetail({ locale, collectionId, pageSize, initialTab });
  const { page, write, isOwner, selection, sheets } = detail;
  const { record, copy, members, isGone } = page;

  const privacyLabel = record && copy?.privacyLabels[record.privacy]?.label;
  const menuLabel = [t(locale, 'common.moreActions'), privacyLabel].filter(Boolean).join(', ');
  useScreenTitle(record?.title ?? null);
  useRecordActivity(recordActivity && record ? collectionViewEvent(record.id, record.title) : null);
  const headerHasMenu = useScreenActions(
    isOwner
      ? [
          {
            key: 'owner-menu',
            icon: MoreVertIcon,
            label: menuLabel,
            onPress: () => sheets.owner.open(true),
            disabled: write.busy || selection.selecting,
          },
        ]
      : null,
  );

  const background = { backgroundColor: colors.background };
  if (isGone) {
    return (
      <View style={[styles.page, background, { paddingTop: topInset }]}>
        <NotFoundCard locale={locale} body={t(locale, 'library.collections.notFound')} />
      </View>
    );
  }
  if (members.phase === 'error') {
    return (
      <View style={[styles.page, styles.inset, background, { paddingTop: topInset + Spacing.three }]}>
        <AsyncBoundary phase="error" locale={locale} errorMessage={members.error} onRetry={members.reload} />
      </View>
    );
  }
  if (members.phase === 'loading' || !record) {
    return <CollectionDetailLoadingPage {...{ locale, topInset, renderStartAll }} />;
  }
  return (
    <View style={[styles.page, background]}>
      <DetailList
        detail={detail}
        topInset={topInset}
        onScroll={onScroll}
        header={
          <DetailHeader
            detail={detail}
            ownerMenu={headerHasMenu ? null : menuLabel}
            startAll={renderStartAll?.(collectionId)}
          />
        }
      />
      <DetailSheets detail={detail} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, inset: { paddingHorizontal: Spacing.three } });
