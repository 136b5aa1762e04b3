import { Text, View } from 'react-native';

import { CommunityAddedTitleCard, CommunityTitleStack } from '../../community/cards/AddedTitles';
import { removedLineText } from '../../community/cards/BodyText';
import { CommunitySensitiveCover } from '../../community/cards/SensitiveCover';
import { CommunityTranslatedMark } from '../../community/cards/translated';
import type { CommunityOwnRequest } from '../../community/model/records/members';
import type { CommunityAddedTitle } from '../../community/model/records/posts';
import {
  availableCommunityTitles,
  communityRequestBucket,
  communityRequestBucketLabelKey,
  communityRequestOtherBackers,
  isCommunityAddedTitleLinkable,
  linkedAddedTitles,
} from '../../community/model/rules/requestStates';
import { communityRequestTargetLine } from '../../community/model/rules/requestTarget';
import { communitySensitiveReason, communitySensitiveTreatment } from '../../community/model/rules/sensitive';
import { communityTranslatedContent } from '../../community/model/rules/translation';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { rowStyles } from './rowStyles';

const RELATIONS: ReadonlySet<string> = new Set(['AUTHORED', 'JOINED']);

type OpenRecord = (publicId: string) => void;

export function RequestRow({
  locale,
  request,
  onOpenThread,
  onOpenRecord,
}: {
  locale: LocaleCode;
  request: CommunityOwnRequest;
  onOpenThread?: (postId: string) => void;
  onOpenRecord?: OpenRecord;
}) {
  const { colors } = useTheme();
  const { postId, removed = false } = request;
  const bucket = communityRequestBucket(request.state);
  const treatment = communitySensitiveTreatment(request, request.viewerRelation === 'AUTHORED');
  const isCovered = treatment === 'cover';
  const words = wordsOf(request, isCovered, locale);
  const added = linkedAddedTitles(request.state, request.addedTitles);
  const available = availableCommunityTitles(request.availableTitles);
  const secondary = [rowStyles.line, { color: colors.textSecondary }];

  const content = (
    <>
      {!removed && (
        <Text style={[rowStyles.pill, { color: colors.textSecondary, borderColor: colors.border }]}>
          {t(locale, communityRequestBucketLabelKey(bucket))}
        </Text>
      )}
      <Text numberOfLines={2} style={[rowStyles.title, { color: colors.text }]}>
        {words.title}
        {words.isTranslated && <CommunityTranslatedMark locale={locale} />}
      </Text>
      {words.gone && <Text style={secondary}>{words.gone}</Text>}
      {words.note && (
        <Text style={secondary}>
          {words.note}
          {words.isNoteTranslated && <CommunityTranslatedMark locale={locale} />}
        </Text>
      )}
      {bucket === 'ADDED' && added.length + available.length === 0 && (
        <Text style={secondary}>{t(locale, 'community.you.requests.addedNoTitle')}</Text>
      )}
      <CommunitySensitiveCover
        locale={locale}
        treatment={treatment}
        reason={communitySensitiveReason(request) ?? undefined}
        resetKey={postId}
      >
        {isCovered && !words.headline && words.body ? <Text style={secondary}>{words.body}</Text> : null}
        {isCovered && words.target ? <Text style={secondary}>{words.target}</Text> : null}
        <CommunityTitleStack
          locale={locale}
          added={added}
          available={available}
          resetKey={postId}
          renderItem={({ kind, entry }) =>
            kind === 'available' ? (
              <CommunityAddedTitleCard
                locale={locale}
                added={entry}
                compact
                variant="available"
                onOpenRecord={onOpenRecord}
              />
            ) : (
              <AddedLine locale={locale} added={entry} onOpenRecord={onOpenRecord} />
            )
          }
        />
      </CommunitySensitiveCover>
      <Text style={[rowStyles.meta, { color: colors.textMuted }]}>{metaOf(request, locale)}</Text>
    </>
  );
  if (!onOpenThread) return <View style={rowStyles.row}>{content}</View>;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => onOpenThread(postId)}
      testID={`community-request-${postId}`}
      style={rowStyles.row}
    >
      {content}
    </Pressable>
  );
}

/** What was asked for may give away what the cover hides: only the headline stands above it. */
function wordsOf(request: CommunityOwnRequest, isCovered: boolean, locale: LocaleCode) {
  const { translation, headline, body } = communityTranslatedContent(request, false);
  const line = communityRequestTargetLine(request.target);
  const target = line && (line.kind === 'text' ? line.text : `${t(locale, line.labelKey)}: ${line.id}`);
  const translatedNote = request.resolutionNoteTranslation?.text?.trim();
  const note = {
    headline,
    body,
    target,
    note: translatedNote || request.resolutionNote,
    isNoteTranslated: Boolean(translatedNote),
  };
  if (request.removed) {
    const gone = removedLineText(locale, request.removedReasonClass);
    return { ...note, title: target ?? gone, gone: target ? gone : null, isTranslated: false };
  }
  const open = isCovered ? headline : headline || body || target;
  return {
    ...note,
    title: open || t(locale, 'community.you.untitledPost'),
    gone: null,
    isTranslated: translation !== null && !isCovered,
  };
}

function metaOf({ viewerRelation, staffResponded, joinCount = 0 }: CommunityOwnRequest, locale: LocaleCode) {
  const relation = viewerRelation && RELATIONS.has(viewerRelation) ? viewerRelation : 'UNKNOWN';
  const { others, viewerBacked } = communityRequestOtherBackers(relation, joinCount);
  const backers = `community.you.requests.${viewerBacked ? 'backedWithYou' : 'backedByOthers'}`;
  return [
    t(locale, `community.you.requests.relation.${relation}`),
    staffResponded && t(locale, 'community.you.requests.staffResponded'),
    others > 0 && t(locale, backers, { count: others }),
  ]
    .filter(Boolean)
    .join(' · ');
}

function AddedLine({
  locale,
  added,
  onOpenRecord,
}: {
  locale: LocaleCode;
  added: CommunityAddedTitle;
  onOpenRecord?: OpenRecord;
}) {
  const { colors } = useTheme();
  const text = t(locale, 'community.you.requests.added', { title: added.title });
  const canOpen = onOpenRecord && isCommunityAddedTitleLinkable(added);
  return (
    <Text
      accessibilityRole={canOpen ? 'link' : undefined}
      onPress={canOpen ? () => onOpenRecord(added.publicId) : undefined}
      style={[rowStyles.line, { color: canOpen ? colors.accent : colors.textSecondary }]}
    >
      {text}
    </Text>
  );
}
