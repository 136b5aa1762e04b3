/*
 * Draws the choice of a reason. A tap hands the reason to the report object, which stores it and
 * moves to the next step by itself, so the list has no Next button. A reason that needs an account
 * keeps the person here and brings up the way to sign in. Rows wait for the reasons and for a
 * settled session, because what a reason asks for depends on who is signed in.
 */
import { View } from 'react-native';

import { ROUTES } from '../../../core/routes/routePaths';
import { GhostRegion, ListGhost } from '../../../design/ghosts';
import { CheckIcon } from '../../../design/icons';
import { ListRow } from '../../../design/rows';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FieldError } from '../../../forms/formTexts';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { useLocaleRouter } from '../../../navigation/localeRouter';
import { HelpPrimary } from '../../help/controls';
import { HelpTextButton } from '../../help/kit';
import { ReportLine } from '../reportParts';
import { COPYRIGHT_REASON, type ReportReason } from '../reportRules';
import { RightsHolderEmailLine } from '../RightsHolderEmailLine';
import type { TitleReport } from './useTitleReport';

export function ReasonStep({ locale, report }: { locale: LocaleCode; report: TitleReport }) {
  const { app, reasons, isSettled, chosen, pickReason, fieldErrors, needsSignIn } = report;
  const router = useLocaleRouter(locale);
  const copyright = reasons?.find(({ reason }) => reason === COPYRIGHT_REASON);

  return (
    <>
      <ReportLine>{t(locale, 'catalog.report.reasonLegend')}</ReportLine>
      {reasons && isSettled ? (
        <Reasons locale={locale} reasons={reasons} chosen={chosen} onPick={pickReason} />
      ) : (
        <GhostRegion locale={locale}>
          <ListGhost rows={3} leading="none" />
        </GhostRegion>
      )}
      {isSettled && app === 'lumora' && <RightsHolderEmailLine locale={locale} />}
      {isSettled && app !== 'lumora' && copyright && (
        <HelpTextButton
          label={t(locale, 'catalog.report.flow.rightsHolderLink')}
          onPress={() => pickReason(copyright)}
        />
      )}
      <FieldError problem={fieldErrors.reason} />
      {needsSignIn && (
        <>
          <ReportLine>{t(locale, 'catalog.report.signInRequired')}</ReportLine>
          <HelpPrimary
            label={t(locale, 'catalog.report.signInAction')}
            onPress={() => router.push(ROUTES.AUTH)}
          />
        </>
      )}
    </>
  );
}

function Reasons({
  locale,
  reasons,
  chosen,
  onPick,
}: {
  locale: LocaleCode;
  reasons: readonly ReportReason[];
  /**
   * Null before a choice, and also when the draft's code is not among the reasons.
   */
  chosen: ReportReason | null;
  onPick: (reason: ReportReason) => void;
}) {
  const { colors } = useTheme();
  // A copyright claim has a way of its own.
  const offered = reasons.filter(({ reason }) => reason !== COPYRIGHT_REASON);
  return (
    <View role="radiogroup" aria-label={t(locale, 'catalog.report.reasonLegend')}>
      {offered.map((reason, place) => {
        // Compares the objects themselves. This works because the chosen reason is found in the
        // same array that is drawn here; a copy with the same code would get no check mark.
        const isChosen = reason === chosen;
        return (
          <ListRow
            key={reason.reason}
            title={reason.label}
            supporting={reason.description}
            supportingLines={3}
            accessory={isChosen && <CheckIcon size={20} color={colors.text} />}
            accessibilityRole="radio"
            onPress={() => onPick(reason)}
            bodyProps={{ 'aria-checked': isChosen, haptic: 'tap' }}
            last={place === offered.length - 1}
          />
        );
      })}
    </View>
  );
}
