import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Spacing } from '../../../design/theme/tokens';
import { LinkButton, PrimaryButton } from '../../../forms/buttons';
import { Field } from '../../../forms/Field';
import { Head, Note } from '../../../forms/formTexts';
import { OtpInput } from '../../../forms/OtpInput';
import { t } from '../../../i18n/translate';
import { sendLinkEmail, submitLinkCode, submitLinkPassword } from '../accountLink';
import { providerLabel } from '../providerSignIn';
import { NO_ERRORS } from '../signInFlow';
import { CODE_LENGTH } from '../verify';
import { Hindrance, type StepProps } from './stepParts';

/** The provider's address has an account here already: whoever proves that it is theirs signs in with either from now on. */
export function LinkStep(props: StepProps) {
  const { flow, state, host } = props;
  const { link } = state;
  const text = (name: string) => t(host.locale, `auth.oauth.link.${name}`);
  const provider = providerLabel(link?.provider);
  const hasNoPassword = link?.hasPassword === false;

  // Without a password there is only one way, so nobody has to ask for it.
  const sendUnasked = useEffectEvent(() => hasNoPassword && void sendLinkEmail(flow));
  useEffect(() => void sendUnasked(), [link?.token]);

  return (
    <View testID="auth-oauth-link" style={styles.column}>
      <Head title={text('heading')} subtitle={t(host.locale, 'auth.oauth.link.description', { provider })} />
      {link?.hasCode ? (
        <ByCode {...props} />
      ) : hasNoPassword ? (
        <>
          <Hindrance state={state} host={host} />
          <PrimaryButton
            label={text('withEmail')}
            onPress={() => void flow.run(() => sendLinkEmail(flow))}
            busy={state.busy || link.isMailing}
            disabled={host.countdown.isRateLimited}
            testID="auth-link-send-code"
          />
        </>
      ) : (
        <ByPassword {...props} />
      )}
      <LinkButton
        label={text('back')}
        onPress={() => flow.change({ step: 'entry', link: null, code: '', ...NO_ERRORS })}
        testID="auth-link-back"
      />
    </View>
  );
}

function ByCode({ flow, state, host }: StepProps) {
  const { locale, countdown } = host;
  return (
    <>
      {state.link?.note && <Note>{state.link.note}</Note>}
      <OtpInput
        locale={locale}
        length={CODE_LENGTH}
        value={state.code}
        onChange={flow.typeCode}
        error={state.fieldError}
      />
      <Hindrance state={state} host={host} />
      <PrimaryButton
        label={t(locale, 'auth.oauth.link.submit')}
        onPress={() => void submitLinkCode(flow)}
        busy={state.busy}
        testID="auth-link-verify-code"
      />
      <LinkButton
        label={t(locale, 'auth.resendCode')}
        onPress={() => void flow.run(() => sendLinkEmail(flow))}
        disabled={state.busy || countdown.isRateLimited}
        testID="auth-link-resend-code"
      />
    </>
  );
}

function ByPassword({ flow, state, host }: StepProps) {
  const { locale, countdown } = host;
  const [password, setPassword] = useState('');
  const text = (name: string) => t(locale, `auth.oauth.link.${name}`);
  return (
    <>
      <Field
        label={text('passwordLabel')}
        placeholder={text('passwordPlaceholder')}
        value={password}
        onChangeText={setPassword}
        secureTextEntry
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="current-password"
        error={state.fieldError}
        testID="auth-link-password"
      />
      <Hindrance state={state} host={host} />
      <PrimaryButton
        label={text('withPassword')}
        onPress={() => void submitLinkPassword(flow, password)}
        busy={state.busy}
        testID="auth-link-submit-password"
      />
      <LinkButton
        label={text('withEmail')}
        onPress={() => void flow.run(() => sendLinkEmail(flow))}
        disabled={state.busy || countdown.isRateLimited}
        testID="auth-link-use-email"
      />
    </>
  );
}

const styles = StyleSheet.create({ column: { gap: Spacing.three } });
