import { StyleSheet, Text } from 'react-native';

import { withAlpha } from '../../../design/sharedStyles';
import { FontFamily } from '../../../design/theme/tokens';
import type { CommunityMentionRange } from '../../model/rules/mentions';

const YEAR_AT_END = / \(\d{4}\)$/;

/** A text in pieces, so that its mentions stand out while it is typed. */
export function communityMentionRuns(
  text: string,
  ranges: readonly CommunityMentionRange[],
  colors: { text: string; accent: string; muted: string },
): React.JSX.Element[] {
  const runs: React.JSX.Element[] = [];
  let end = 0;
  const addPlain = (upTo: number) => {
    if (upTo <= end) return;
    runs.push(
      <Text key={end} style={[styles.plain, { color: colors.text }]}>
        {text.slice(end, upTo)}
      </Text>,
    );
  };
  for (const range of ranges) {
    if (range.start < end) continue;
    addPlain(range.start);
    const mention = text.slice(range.start, range.end);
    const year = YEAR_AT_END.exec(mention)?.[0] ?? '';
    runs.push(
      <Text
        key={range.start}
        style={[styles.mention, { color: colors.accent, backgroundColor: withAlpha(colors.accent, 0.1) }]}
      >
        {mention.slice(0, mention.length - year.length)}
        {year !== '' && <Text style={[styles.plain, { color: colors.muted }]}>{year}</Text>}
      </Text>,
    );
    end = range.end;
  }
  addPlain(text.length);
  return runs;
}

const styles = StyleSheet.create({
  plain: { fontFamily: FontFamily.regular },
  mention: { fontFamily: FontFamily.semibold },
});
