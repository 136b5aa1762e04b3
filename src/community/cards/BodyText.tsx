import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useCommunityStaffShell } from '../CommunityStaffShellProvider';
import type { CommunityReferenceSpan, Maybe } from '../model/records/posts';
import { communityRemovedLine } from '../model/rules/display';
import { communityReferenceHref, placedReferences } from '../model/rules/references';
import { memberTextStyle } from '../model/rules/textDirection';

/** What stands in place of a text that was taken down or withdrawn. */
export function removedLineText(
  locale: LocaleCode,
  removedReasonClass: Maybe<string>,
  byAuthor: boolean = false,
): string {
  const { key, reasonKey } = communityRemovedLine(removedReasonClass, byAuthor);
  return t(locale, key, reasonKey ? { reason: t(locale, reasonKey) } : undefined);
}

/** For a text that is cut after a few lines: a blank one would say nothing, and as the last it is a lone ellipsis. */
export function withoutBlankLines(text: string): string {
  return text.replace(/\n\s*\n/g, '\n');
}

export type CommunityBodyTextProps = {
  locale: LocaleCode;
  body: Maybe<string>;
  removed: boolean;
  removedReasonClass?: Maybe<string>;
  removedByAuthor?: boolean;
  /** Of exactly this body: a translation has its own. */
  references: readonly CommunityReferenceSpan[];
  numberOfLines?: number;
};

/** What a member wrote, with links where it names something. */
export function CommunityBodyText({
  locale,
  body,
  removed,
  removedReasonClass,
  removedByAuthor,
  references,
  numberOfLines,
}: CommunityBodyTextProps) {
  const { colors } = useTheme();
  if (removed || typeof body !== 'string') {
    return (
      <Text style={[styles.body, { color: colors.textMuted }]} testID="community-body-removed">
        {removedLineText(locale, removedReasonClass, removedByAuthor)}
      </Text>
    );
  }
  return (
    <Text
      numberOfLines={numberOfLines}
      style={[styles.body, { color: colors.text }, memberTextStyle(body, locale)]}
      testID="community-body"
    >
      {withLinks(body, references, numberOfLines === undefined ? (words) => words : withoutBlankLines)}
    </Text>
  );
}

function withLinks(
  body: string,
  references: readonly CommunityReferenceSpan[],
  plain: (words: string) => string,
): ReactNode {
  const places = placedReferences(body, references);
  if (places.length === 0) return plain(body);
  const runs: ReactNode[] = [];
  let drawnTo = 0;
  for (const { start, end, span } of places) {
    runs.push(plain(body.slice(drawnTo, start)), <Reference key={start} span={span} />);
    drawnTo = end;
  }
  return [...runs, plain(body.slice(drawnTo))];
}

function Reference({ span }: { span: CommunityReferenceSpan }) {
  const { colors } = useTheme();
  const { onOpenReference, canOpenReference } = useCommunityStaffShell();
  const path = communityReferenceHref(span);
  if (path === null) return <Text style={{ color: colors.textSecondary }}>{span.rawText}</Text>;
  const canOpen = onOpenReference && canOpenReference?.(path) !== false;
  return (
    <Text
      {...(canOpen && { accessibilityRole: 'link', onPress: () => onOpenReference(path) })}
      style={[styles.link, { color: colors.accent, backgroundColor: colors.surfaceSelected }]}
    >
      {span.rawText}
    </Text>
  );
}

const styles = StyleSheet.create({
  body: { ...Type.small, lineHeight: 20 },
  link: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
});
