import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { QuickReturnBlock, useQuickReturn } from '../../chrome/header/quickReturn';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { CatalogList, type CatalogListProps } from '../CatalogList';

/** What a page-numbered list shows, and how; the frame around it is the same for all of them. */
export type PaneListSpec<T> = Required<
  Pick<CatalogListProps<T>, 'keyExtractor' | 'renderItem' | 'columns' | 'columnGap' | 'rowGap' | 'divided'>
> &
  Pick<CatalogListProps<T>, 'fullWidth' | 'refreshEnabled'> & {
    data: readonly T[];
    gutter: number;
    /** Stands above the rows, and makes room for them while they are read. */
    head: ReactNode;
    empty: ReactNode;
    footer: ReactNode;
    footerGhost: ReactNode;
    loadingMore: boolean;
    exhausted: boolean;
    onEndReached: () => void;
    refresh: () => void;
    refreshing: boolean;
    /** Changes whenever the rows look different though the data is the same. */
    extraData: string;
    /** Lies over the list. */
    overlay?: ReactNode;
  };

export function PaneList<T>({
  spec: { head, overlay, refresh, ...list },
  locale,
  testID,
}: {
  spec: PaneListSpec<T>;
  locale: LocaleCode;
  testID: string;
}) {
  const { colors } = useTheme();
  const hasHead = Boolean(head);
  const quickReturn = useQuickReturn({ disabled: !hasHead });
  const isEmpty = list.data.length === 0;
  const reveal = useEffectEvent(() => quickReturn.reveal());
  useEffect(() => {
    // Nothing is left to scroll, so the head couldn't come back by itself.
    if (isEmpty) reveal();
  }, [isEmpty]);

  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]} testID={testID}>
      {hasHead && (
        <QuickReturnBlock
          quickReturn={quickReturn}
          divider={false}
          style={{ paddingHorizontal: list.gutter }}
          testID={`${testID}-list-sticky`}
        >
          {head}
        </QuickReturnBlock>
      )}
      <CatalogList
        {...list}
        testID={`${testID}-list`}
        locale={locale}
        topInset={hasHead ? quickReturn.height : 0}
        onRefresh={refresh}
        onScroll={quickReturn.onScroll}
      />
      {overlay}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
