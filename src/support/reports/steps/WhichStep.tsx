/*
 * Draws the step where a title is named by its id or page link. Each change goes to the report
 * object, which parses the text and looks the title up. Next stays closed until there is a name,
 * so a link that leads nowhere goes no further.
 */
import type { RefObject } from 'react';
import { Text, type TextInput } from 'react-native';

import { TextBone } from '../../../design/bones';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontSize, Type } from '../../../design/theme/tokens';
import { FieldError } from '../../../forms/formTexts';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { HelpPrimary } from '../../help/controls';
import { ReportBox } from '../reportParts';
import type { TitleReport } from './useTitleReport';

/**
 * Below the box stands a placeholder during the look-up and then its result, in the danger colour
 * where no title was found. Text that holds no reference gives a null contentRef, and the line
 * stays away.
 */
export function WhichStep({
  locale,
  report: { typedRef, setTypedRef, contentRef, subject, titleNotFound, fieldErrors, next },
  about,
  fieldRef,
}: {
  locale: LocaleCode;
  report: TitleReport;
  /** What the link leads to, or that it leads nowhere. */
  about: string | null;
  fieldRef?: RefObject<TextInput | null>;
}) {
  const { colors } = useTheme();
  return (
    <>
      <ReportBox
        ref={fieldRef}
        pastable
        value={typedRef}
        onChangeText={setTypedRef}
        autoCapitalize="none"
        autoCorrect={false}
        placeholder={t(locale, 'catalog.report.whichTitleHint')}
        accessibilityLabel={t(locale, 'catalog.report.whichTitle')}
      />
      {subject.loading && <TextBone fontSize={FontSize.small} width="55%" />}
      {contentRef !== null && !subject.loading && about && (
        <Text
          aria-live="polite"
          accessibilityHint={contentRef}
          style={[Type.small, { color: titleNotFound ? colors.danger : colors.textSecondary }]}
        >
          {about}
        </Text>
      )}
      <FieldError problem={fieldErrors.contentRef} />
      <HelpPrimary
        label={t(locale, 'common.next')}
        onPress={next}
        disabled={subject.label === null}
        haptic="tap"
      />
    </>
  );
}
