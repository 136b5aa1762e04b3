import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import type { AppId } from '../../core/app/appId';
import { errorMessage, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { useRead } from '../../core/state/useRead';
import { TextBone } from '../../design/bones';
import { GhostRegion } from '../../design/ghosts';
import { ChevronDownIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { fetchFaqArticle, fetchFaqCategory } from '../../support/client/faqApi';
import { faqPlainParagraphs } from '../../support/client/faqText';
import type { FaqArticleSummary } from '../../support/client/records';
import { useCommunityStaffShell } from '../CommunityStaffShellProvider';

/** What the app can answer without the help centre. The first two are about asking for titles. */
export const COMMUNITY_FAQ_PAIRS = ['q1', 'q2', 'q3', 'q4'] as const;
const REQUEST_PAIRS = 2;

const ANSWER_FAILED = { namespace: 'CommunityFaqs', message: 'community FAQ answer read failed' };

export function communityFaqCategorySlug(app: AppId): string {
  return `community-${app}`;
}

export function communityFaqPairs(requestsEnabled: boolean): readonly (typeof COMMUNITY_FAQ_PAIRS)[number][] {
  return requestsEnabled ? COMMUNITY_FAQ_PAIRS : COMMUNITY_FAQ_PAIRS.slice(REQUEST_PAIRS);
}

/** Common questions, from the help centre where it has them. */
export function CommunityFaqsSection({ locale }: { locale: LocaleCode }) {
  const { app } = useTheme();
  const category = communityFaqCategorySlug(app);
  const { value: articles } = useRead(`${category}:${locale}`, async (signal) => {
    try {
      const found = await fetchFaqCategory(category, { locale, signal });
      return (found?.articles ?? []).filter((article) => article.slug && questionOf(article));
    } catch (error) {
      if (isAbortError(error)) throw error;
      logger.debug('CommunityFaqs', 'community FAQ category unavailable', error);
      return [];
    }
  });

  if (!articles) return <FaqsGhost locale={locale} />;
  if (articles.length === 0) return <BuiltInFaqList locale={locale} />;
  return <ServerFaqList locale={locale} category={category} articles={articles} />;
}

function questionOf({ title, translatedTitle }: FaqArticleSummary): string {
  return (translatedTitle ?? title ?? '').trim();
}

export function FaqsGhost({ locale }: { locale: LocaleCode }) {
  return (
    <GhostRegion locale={locale} style={styles.ghost}>
      {COMMUNITY_FAQ_PAIRS.map((pair) => (
        <View key={pair} style={styles.pair}>
          <TextBone fontSize={QUESTION_SIZE} width="70%" />
          <AnswerBone />
        </View>
      ))}
    </GhostRegion>
  );
}

function AnswerBone() {
  return <TextBone fontSize={FontSize.small} lineHeight={ANSWER_LINE} lines={2} lastWidth="54%" />;
}

export function ServerFaqList({
  locale,
  category,
  articles,
}: {
  locale: LocaleCode;
  category: string;
  articles: readonly FaqArticleSummary[];
}) {
  const { colors } = useTheme();
  const [open, setOpen] = useState<readonly string[]>([]);
  const toggle = (slug: string) =>
    setOpen((now) => (now.includes(slug) ? now.filter((other) => other !== slug) : [...now, slug]));
  return articles.map((article, place) => {
    const slug = article.slug ?? '';
    const isOpen = open.includes(slug);
    const label = questionOf(article);
    return (
      <View key={slug} style={[styles.row, place > 0 && ruled(colors.border)]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={label}
          accessibilityState={{ expanded: isOpen }}
          onPress={() => toggle(slug)}
          style={styles.question}
        >
          <Text style={[styles.questionText, styles.fill, { color: colors.text }]}>{label}</Text>
          <View style={isOpen && styles.turned}>
            <ChevronDownIcon size={22} color={colors.textMuted} />
          </View>
        </Pressable>
        {isOpen && <ServerAnswer locale={locale} category={category} slug={slug} />}
      </View>
    );
  });
}

export function ServerAnswer({
  locale,
  category,
  slug,
}: {
  locale: LocaleCode;
  category: string;
  slug: string;
}) {
  const { colors } = useTheme();
  const answer = useRead(
    `${category}/${slug}:${locale}`,
    async (signal) => {
      const article = await fetchFaqArticle(category, slug, { locale, signal });
      if (!article) throw new TypeError('there is no such article');
      return faqPlainParagraphs(article.translatedContent ?? article.content ?? '');
    },
    { warning: ANSWER_FAILED },
  );

  if (answer.phase === 'loading') {
    return (
      <GhostRegion locale={locale}>
        <AnswerBone />
      </GhostRegion>
    );
  }
  if (answer.phase === 'error') {
    return (
      <Pressable accessibilityRole="button" onPress={answer.retry} style={styles.failure}>
        <Text style={[Type.small, { color: colors.textSecondary }]}>
          {errorMessage(answer.error, locale)}
        </Text>
        <Text style={[styles.retry, { color: colors.accentText }]}>{t(locale, 'common.retry')}</Text>
      </Pressable>
    );
  }
  return (
    <View style={styles.pair}>
      {answer.value.map((paragraph, place) => (
        <Answer key={place}>{paragraph}</Answer>
      ))}
    </View>
  );
}

export function BuiltInFaqList({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const { requestsEnabled } = useCommunityStaffShell();
  return communityFaqPairs(requestsEnabled).map((pair, place) => (
    <View key={pair} style={[styles.row, place > 0 && ruled(colors.border)]}>
      <Text accessibilityRole="header" style={[styles.questionText, { color: colors.text }]}>
        {t(locale, `community.faqs.${pair}`)}
      </Text>
      <Answer>{t(locale, `community.faqs.${pair.replace('q', 'a')}`)}</Answer>
    </View>
  ));
}

function Answer({ children }: { children: string }) {
  const { colors } = useTheme();
  return <Text style={[styles.answer, { color: colors.textSecondary }]}>{children}</Text>;
}

const ruled = (color: string) => ({ paddingTop: ROW_ROOM, borderTopWidth: 1, borderTopColor: color });

const QUESTION_SIZE = 15.5;
const ANSWER_LINE = 22;
const ROW_ROOM = 18;

const styles = StyleSheet.create({
  ghost: { gap: Spacing.four },
  pair: { gap: Spacing.two },
  row: { gap: Spacing.two, paddingBottom: ROW_ROOM },
  question: { minHeight: MIN_TOUCH_TARGET, flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  questionText: { fontFamily: FontFamily.bold, fontSize: QUESTION_SIZE },
  fill: { flex: 1 },
  turned: { transform: [{ rotate: '180deg' }] },
  answer: { ...Type.small, lineHeight: ANSWER_LINE, maxWidth: 620 },
  failure: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center', gap: Spacing.one },
  retry: { fontFamily: FontFamily.bold, fontSize: FontSize.small },
});
