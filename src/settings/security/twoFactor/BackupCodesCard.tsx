import { StyleSheet, Text, View } from 'react-native';

import { AppSwitch } from '../../../chrome/controls/tabsAndSwitch';
import { useStayHere } from '../../../chrome/screen/stayHere';
import { Card, CardTitle, Meta } from '../../../chrome/settings/cards';
import { SmallButton } from '../../../chrome/settings/SmallButton';
import { logger } from '../../../core/logger';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius, Spacing, Type } from '../../../design/theme/tokens';
import { useToast } from '../../../design/toast/ToastProvider';
import { shareText } from '../../../device/shareSheet';
import { PrimaryButton } from '../../../forms/buttons';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import type { IssuedCodes } from './unsavedCodes';

/** Shows new backup codes, once. Until the person says that they are saved, nothing leads away from here. */
export function BackupCodesCard({
  locale,
  issued: { codes, titleKey, descriptionKey },
  isSaved,
  onSaved,
  onDone,
}: {
  locale: LocaleCode;
  issued: IssuedCodes;
  isSaved: boolean;
  onSaved: (isSaved: boolean) => void;
  onDone: () => void;
}) {
  const { colors } = useTheme();
  const toast = useToast();
  const line = (name: string) => t(locale, `settings.twoFactor.backupCodesSetup.${name}`);
  useStayHere(!isSaved, () => toast.show(line('warning')));

  const share = () =>
    shareText(codes.join('\n')).catch((failure: unknown) => {
      logger.warn('TwoFactor', 'share failed', failure);
      toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });
    });
  return (
    <Card testID="two-factor-codes">
      <CardTitle>{t(locale, titleKey)}</CardTitle>
      <Meta>{t(locale, descriptionKey)}</Meta>
      <Meta tone="danger">{line('warning')}</Meta>
      <View style={styles.codes}>
        {codes.map((code) => (
          <Text
            key={code}
            selectable
            style={[styles.code, { color: colors.text, borderColor: colors.border }]}
          >
            {code}
          </Text>
        ))}
      </View>
      <SmallButton
        label={t(locale, 'catalog.action.share')}
        onPress={() => void share()}
        testID="two-factor-share"
      />
      <View style={styles.acknowledge}>
        <AppSwitch
          value={isSaved}
          onValueChange={onSaved}
          accessibilityLabel={line('acknowledge')}
          testID="two-factor-acknowledge"
        />
        <Text style={[styles.acknowledgeText, { color: colors.text }]}>{line('acknowledge')}</Text>
      </View>
      <PrimaryButton
        label={line('doneButton')}
        onPress={onDone}
        disabled={!isSaved}
        testID="two-factor-done"
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  codes: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two },
  code: {
    paddingVertical: Spacing.one,
    paddingHorizontal: Spacing.two,
    borderWidth: 1,
    borderRadius: Radius.md,
    letterSpacing: 1,
    fontFamily: FontFamily.medium,
    fontSize: FontSize.small,
  },
  acknowledge: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  acknowledgeText: { ...Type.small, flex: 1 },
});
