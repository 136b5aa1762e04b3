/*
 * Lists what a title has besides its main file: further encodes in the same language, encodes in
 * other languages, and other people's sources. The encode list is split first, each part becomes
 * rows through linkOf, and Group drops any heading that has no rows. Sources come with the package
 * rather than the encode read, so they show even while that read is loading or has failed. The
 * exported helpers hold the rules for splitting, naming and filtering, and HandoffTabs uses the
 * source filter as well.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { catalogKindFromRef } from '../../core/catalogRefs';
import type { Read } from '../../core/state/useRead';
import { GhostRegion, ListGhost } from '../../design/ghosts';
import { letterSpacing } from '../../design/letterSpacing';
import { TextButton } from '../../design/TextButton';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../design/theme/tokens';
import { displayName } from '../../device/nativeCore';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { DownloadEncode } from '../downloadLinks';
import type { HandoffReference } from '../handoffApi';
import { BucketRow, MagnetRow, type BucketRowProps } from './FileRows';
import { MetaNote } from './linkControls';

/**
 * The second line of each encode row, and the title when neither height nor language is known.
 */
const FORMAT = 'MP4';

/** The files beside the main one: those in its language, and the others. */
export function furtherEncodes([main, ...further]: readonly DownloadEncode[]) {
  // A file without a language counts as the main one's. With a main file in 'en', further files in
  // 'en', with none and in 'de' split into the first two and the last. An empty list leaves main
  // undefined and both groups empty.
  const inMainLanguage = ({ language }: DownloadEncode) => !language || language === main?.language;
  return {
    sameLanguage: further.filter(inMainLanguage),
    otherLanguage: further.filter((encode) => !inMainLanguage(encode)),
  };
}

function heightLabel({ heightPx }: DownloadEncode): string | null {
  // 1080 gives "1080p"; a missing, zero or negative height gives null, and the callers choose the
  // fallback.
  return heightPx && heightPx > 0 ? `${heightPx}p` : null;
}

export function localizedTitle(encode: DownloadEncode, locale: LocaleCode): string {
  const height = heightLabel(encode);
  const language = encode.language ? displayName(encode.language, 'language', locale) : null;
  // Without a language the title is the height, such as "720p", or else the format. With one it is
  // the version text, followed by the height if known.
  if (!language) return height ?? FORMAT;
  const version = t(locale, 'library.handoff.more.languageVersion', { language });
  return height ? `${version} · ${height}` : version;
}

/** Other people's sources belong to whole films only. */
export function otherSourcesOf(ref: string, references: readonly HandoffReference[]) {
  // Both the rows here and the band's wording in HandoffTabs depend on this one rule, so change it
  // here rather than at a call.
  return catalogKindFromRef(ref) === 'episode' ? [] : references;
}

/**
 * What BucketRow needs beyond the props that `row` sets itself; linkFor in HandoffTabs supplies
 * it.
 */
export type EncodeLink = Omit<BucketRowProps, 'locale' | 'id' | 'title' | 'meta'>;

export function MoreTab({
  locale,
  titleRef,
  encodes,
  references,
  linkOf,
  onOpenSource,
}: {
  locale: LocaleCode;
  titleRef: string;
  encodes: Read<DownloadEncode[]>;
  references: readonly HandoffReference[];
  linkOf: (encode: DownloadEncode) => EncodeLink;
  onOpenSource: (reference: HandoffReference) => void;
}) {
  const { colors } = useTheme();
  // Rows follow the value and not the phase, so any value present during a read or an error is
  // still listed.
  const { sameLanguage, otherLanguage } = furtherEncodes(encodes.value ?? []);
  const sources = otherSourcesOf(titleRef, references);
  // Used together with the ready phase below, so the "nothing" note does not appear beside the
  // ghost or the error.
  const isEmpty = sameLanguage.length + otherLanguage.length + sources.length === 0;
  // The same builder serves both language groups, which differ just in the title they pass.
  const row = (encode: DownloadEncode, title: string) => (
    <BucketRow
      key={encode.contentVideoId}
      locale={locale}
      id={encode.contentVideoId}
      title={title}
      meta={FORMAT}
      {...linkOf(encode)}
    />
  );

  return (
    <View style={styles.tab} testID={`handoff-more-${titleRef}`}>
      {encodes.phase === 'loading' && (
        <GhostRegion locale={locale} testID="handoff-more-loading">
          <ListGhost rows={1} leading="none" trailing="actions" />
        </GhostRegion>
      )}
      {encodes.phase === 'error' && (
        <View>
          <Text aria-live="polite" style={[styles.failure, { color: colors.danger }]}>
            {t(locale, 'errors.unexpected')}
          </Text>
          <TextButton
            underlined
            label={t(locale, 'common.retry')}
            onPress={encodes.retry}
            testID="handoff-more-encodes-retry"
          />
        </View>
      )}
      <Group label={t(locale, 'library.handoff.more.resolutions')}>
        {sameLanguage.map((encode) => row(encode, heightLabel(encode) ?? FORMAT))}
      </Group>
      <Group label={t(locale, 'library.handoff.more.localized')}>
        {otherLanguage.map((encode) => row(encode, localizedTitle(encode, locale)))}
      </Group>
      <Group label={t(locale, 'library.handoff.magnetGroup')} note={t(locale, 'library.handoff.magnetNote')}>
        {sources.map((reference) => {
          // Becomes the title when the quality is unknown, and the second line when it is known,
          // so it is not shown twice.
          const kind = t(locale, 'library.handoff.more.magnet');
          return (
            <MagnetRow
              key={reference.id}
              locale={locale}
              id={reference.id}
              title={reference.quality ?? kind}
              meta={reference.quality ? kind : null}
              onOpen={() => onOpenSource(reference)}
            />
          );
        })}
      </Group>
      {encodes.phase === 'ready' && isEmpty && (
        <MetaNote text={t(locale, 'library.handoff.more.nothing')} testID="handoff-more-nothing" />
      )}
    </View>
  );
}

/** A heading with its rows; nothing without rows. */
function Group({ label, note, children }: { label: string; note?: string; children: ReactNode[] }) {
  const { colors } = useTheme();
  // Works because each Group gets a single mapped array as its child. A second child would make
  // `children` a list of two, and the heading would stay over empty rows.
  if (children.length === 0) return null;
  return (
    <View>
      <Text
        accessibilityRole="header"
        style={[styles.groupLabel, letterSpacing(label, 0.8), { color: colors.textMuted }]}
      >
        {label}
      </Text>
      {children}
      {note && <MetaNote text={note} />}
    </View>
  );
}

/**
 * The spacing between groups is a gap on the parent, so a group that renders null leaves no hole.
 */
const styles = StyleSheet.create({
  tab: { gap: Spacing.four },
  failure: { ...Type.small, lineHeight: 18 },
  groupLabel: {
    fontFamily: FontFamily.semibold,
    fontSize: FontSize.caption,
    textTransform: 'uppercase',
    marginBottom: Spacing.one,
  },
});
