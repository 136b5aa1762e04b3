import { useState, type ReactNode } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { CatalogList } from '../CatalogList';

const PANE_ROW_KEY = 'pane';

/**
 * For a pane that draws its rows by itself: the list around it has one row, and tells the pane by a number that rises
 * when its end comes near.
 */
export function PagedPaneScreen({
  locale,
  testID,
  render,
  gutter = 0,
}: {
  locale: LocaleCode;
  testID: string;
  render: (endReachedSignal: number) => ReactNode;
  gutter?: number;
}) {
  const { colors } = useTheme();
  const [signal, setSignal] = useState(0);
  const { rows, onLayout } = usePaneRow();

  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]} testID={testID}>
      <CatalogList
        testID={`${testID}-list`}
        locale={locale}
        data={rows}
        keyExtractor={paneRowKey}
        linesOf={noLines}
        renderItem={() => (
          <View testID={`${testID}-pane`} onLayout={onLayout}>
            {render(signal)}
          </View>
        )}
        gutter={gutter}
        onEndReached={() => setSignal((count) => count + 1)}
      />
    </View>
  );
}

/** The one row of a list that a pane fills. Only a fresh row is measured again, and the list knows its end by that. */
export function usePaneRow() {
  const [{ rows }, setPane] = useState({ rows: [PANE_ROW_KEY], height: NaN });
  const onLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const height = Math.round(nativeEvent.layout.height);
    setPane((now) => (now.height === height ? now : { rows: [PANE_ROW_KEY], height }));
  };
  return { rows, onLayout };
}

/** The pane grows with each page: how far down somebody reads in it says nothing later. */
export function noLines() {
  return [];
}

export function paneRowKey(): string {
  return PANE_ROW_KEY;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
