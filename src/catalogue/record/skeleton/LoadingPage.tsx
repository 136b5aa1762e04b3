/*
 * Fills a title's page with a skeleton on the theme's background while the title loads. A movie is
 * drawn in the skeleton's 'title' shape and the other kinds under their own name, so a new kind
 * must be a skeleton shape too.
 */
import { StyleSheet, View } from 'react-native';

import { useTheme } from '../../../design/theme/ThemeProvider';
import { useHeaderOverArt } from '../head/recordHeader';
import type { RecordTarget } from '../posture';
import type { TitlePageKind } from '../recordLoader';
import { RecordSkeleton } from './RecordSkeleton';

/** A title's page before anything of the title is known. */
export function LoadingPage({
  kind,
  target,
  topInset,
}: {
  kind: TitlePageKind;
  target: RecordTarget;
  topInset: number;
}) {
  const { colors } = useTheme();
  // Called for an episode too, with false, since hooks can't be conditional.
  useHeaderOverArt(kind !== 'episode');
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <RecordSkeleton shape={kind === 'movie' ? 'title' : kind} target={target} topInset={topInset} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, overflow: 'hidden' } });
