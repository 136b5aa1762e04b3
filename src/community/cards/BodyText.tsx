import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Type } from '../../design/theme/tokens';
import { isolated } from '../../i18n/isolated';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useCommunityStaffShell } from '../CommunityStaffShellProvider';
import type { CommunityReferenceSpan, Maybe } from '../model/records/posts';
import { communityRemovedLine } from '../model/rules/display';
import { communityReferenceHref, placedReferences } from '../model/rules/references';
import { memberTextDirection, memberTextStyle } from '../model/rules/textDirection';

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

/** For a text that is drawn without its links. */
export function withNamesInOrder(body: string, references: readonly CommunityReferenceSpan[]): string {
  // From the last one, since each that changes moves what follows.
  return placedReferences(body, references).reduceRight(
    (text, { start, end }) =>
      text.slice(0, start) + nameInOrder(text.slice(start, end), body) + text.slice(end),
    body,
  );
}

/** Among Arabic words, the "@" and the brackets of a Latin name would drift to its other end. */
function nameInOrder(name: string, body: string): string {
  return memberTextDirection(body) === 'rtl' ? isolated(name) : name;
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
    runs.push(
      plain(body.slice(drawnTo, start)),
      <Reference key={start} span={span} name={nameInOrder(span.rawText, body)} />,
    );
    drawnTo = end;
  }
  return [...runs, plain(body.slice(drawnTo))];
}

function Reference({ span, name }: { span: CommunityReferenceSpan; name: string }) {
  const { colors } = useTheme();
  const { onOpenReference, canOpenReference } = useCommunityStaffShell();
  const path = communityReferenceHref(span);
  if (path === null) return <Text style={{ color: colors.textSecondary }}>{name}</Text>;
  const canOpen = onOpenReference && canOpenReference?.(path) !== false;
  return (
    <Text
      {...(canOpen && { accessibilityRole: 'link', onPress: () => onOpenReference(path) })}
      style={[styles.link, { color: colors.accent, backgroundColor: colors.surfaceSelected }]}
    >
      {name}
    </Text>
  );
}

const styles = StyleSheet.create({
  body: { ...Type.small, lineHeight: 20 },
  link: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
});
