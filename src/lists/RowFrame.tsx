import { View, type ViewProps } from 'react-native';

import { logger } from '../core/logger';

/**
 * A hidden screen draws late, so a row can tell its size after the list has let go of it. The list throws for such a
 * row, and has no way to ask before.
 */
export function RowFrame({ onLayout, index: _index, ...frame }: ViewProps & { index?: number }) {
  const measure: ViewProps['onLayout'] = (event) => {
    try {
      onLayout?.(event);
    } catch (error) {
      logger.debug('RowFrame', 'a row was measured after it had left', error);
    }
  };
  return <View {...frame} onLayout={measure} />;
}
