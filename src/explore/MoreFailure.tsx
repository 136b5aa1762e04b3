/*
 * Fits the shared notice for a next page that failed to load to the explore screen: callers pass
 * the words, the retry and the test id, while button and spacing are fixed here.
 */
import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { Spacing } from '../design/theme/tokens';
import { NextPageFailure } from '../lists/NextPageFailure';
import { OutlineButton } from './OutlineButton';

/** Looks as everything does that leads on from a search. */
export function MoreFailure(
  props: Pick<
    ComponentProps<typeof NextPageFailure>,
    'locale' | 'message' | 'waitNote' | 'onRetry' | 'testID'
  >,
) {
  return <NextPageFailure {...props} Button={OutlineButton} style={styles.failure} />;
}

const styles = StyleSheet.create({
  failure: { alignItems: 'stretch', gap: Spacing.two, paddingVertical: Spacing.three },
});
