/*
 * Draws the head of a page that works in steps: a row with the way back and the step count, a
 * progress bar, the title and an optional subject. The count and the bar appear together, only
 * when there is more than one step, and the theme supplies the colours.
 */
import { StyleSheet, Text, View } from 'react-native';

import { TextBone } from '../../design/bones';
import { CHROME_TEXT } from '../../design/chromeText';
import { ArrowBackIcon } from '../../design/icons';
import { LinearProgress } from '../../design/LinearProgress';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/**
 * Exported because the report flow passes the same height on under its own name.
 */
export const STEP_PROGRESS_HEIGHT = 4;

export function StepHead({
  locale,
  step,
  total,
  title,
  subject,
  subjectLoading = false,
  onBack,
  testID,
}: {
  locale: LocaleCode;
  /**
   * Counted from 1: the bar shows `step / total`, so step 2 of 4 fills half of it and the last
   * step fills it whole.
   */
  step: number;
  total: number;
  title: string;
  /** What the steps work on: a title, a collection. */
  subject?: string | null;
  /**
   * Wins over `subject`: while it is true the placeholder line stands there, even if a subject is
   * already given.
   */
  subjectLoading?: boolean;
  /**
   * Without it no arrow is drawn.
   */
  onBack?: () => void;
  testID?: string;
}) {
  const { colors } = useTheme();
  // Without a `testID` the parts get none either, instead of names starting with "undefined".
  const part = (name: string) => testID && `${testID}-${name}`;
  const steps = total > 1;

  return (
    <View testID={testID} style={styles.head}>
      <View style={styles.topRow}>
        {onBack && (
          <Pressable
            ripple="borderless"
            role="button"
            aria-label={t(locale, 'common.back')}
            onPress={onBack}
            style={styles.back}
            testID={part('back')}
          >
            <ArrowBackIcon size={22} color={colors.text} />
          </Pressable>
        )}
        {steps && (
          <Text {...CHROME_TEXT} style={[styles.step, { color: colors.textSecondary }]} testID={part('step')}>
            {t(locale, 'common.stepOf', { step: String(step), total: String(total) })}
          </Text>
        )}
      </View>
      {steps && (
        <LinearProgress
          active
          locale={locale}
          value={step / total}
          height={STEP_PROGRESS_HEIGHT}
          testID={part('progress')}
        />
      )}
      <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]} testID={part('title')}>
        {title}
      </Text>
      {subjectLoading ? (
        <TextBone fontSize={FontSize.small} width="55%" testID={part('subject-loading')} />
      ) : subject ? (
        <Text
          numberOfLines={2}
          style={[Type.small, { color: colors.textSecondary }]}
          testID={part('subject')}
        >
          {subject}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * The top row keeps its minimum height even with neither arrow nor count in it, so the title
 * starts at the same place. The negative start margin makes up for the room between the arrow, 22
 * wide, and the edge of its larger touch box.
 */
const styles = StyleSheet.create({
  head: { gap: Spacing.two },
  topRow: { minHeight: MIN_TOUCH_TARGET, flexDirection: 'row', alignItems: 'center', gap: Spacing.one },
  back: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    marginStart: -Spacing.two,
    alignItems: 'center',
    justifyContent: 'center',
  },
  step: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
});
