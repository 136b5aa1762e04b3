/*
 * Shows the outline of a gate while the session is still being settled. The banner is real from
 * the start, because it needs only the kind and the language; the rest is placeholders in the
 * order of the form to come. Deletion has its own layout, and the other kinds take their middle
 * part from a table.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { TextBone } from '../../design/bones';
import { GhostRegion } from '../../design/ghosts';
import { FormGhost } from '../../design/pageGhosts';
import { Spacing } from '../../design/theme/tokens';
import { AuthScreenShell } from '../../forms/formShell';
import type { LocaleCode } from '../../i18n/locales';
import {
  AUTH_GHOST,
  AuthCheckRowGhost,
  AuthHeadGhost,
  AuthLinkGhost,
  AuthOtpGhost,
  AuthOutlinedGhost,
  AuthPrimaryGhost,
  GhostColumn,
  NoteGhost,
} from '../formGhosts';
import { ForcedActionBanner, type ForcedActionKind } from './ForcedActionBanner';

/** A gate before it is known who stands at it. */
export function ForcedActionGhost({ locale, kind }: { locale: LocaleCode; kind: ForcedActionKind }) {
  // Written once for both branches, of which one is rendered, so the sign-out shape closes every
  // gate in the same way.
  const signOut = <AuthOutlinedGhost testID="forced-ghost-signout" />;
  return (
    <AuthScreenShell>
      <GhostRegion locale={locale} testID="forced-ghost">
        {kind === 'account_deletion' ? (
          <View style={{ gap: 20 }} testID="forced-ghost-column">
            <ForcedActionBanner locale={locale} action={kind} />
            <DeletionBodyGhost />
            {signOut}
          </View>
        ) : (
          <GhostColumn testID="forced-ghost-body">
            <ForcedActionBanner locale={locale} action={kind} />
            <AuthHeadGhost />
            {BODIES[kind]}
            {signOut}
          </GhostColumn>
        )}
      </GhostRegion>
    </AuthScreenShell>
  );
}

/**
 * Also stands alone as the loading state of the deletion screen, where the banner and the sign-out
 * button are already real. That is why neither is drawn here.
 */
export function DeletionBodyGhost() {
  return (
    <GhostColumn testID="deletion-body-ghost">
      <AuthHeadGhost />
      <NoteGhost />
      <NoteGhost lines={2} />
      <AuthPrimaryGhost />
    </GhostColumn>
  );
}

/**
 * One element placed three times in the password form. That works because a React element is only
 * a description, and each place gets its own instance. It has to stand above BODIES, which uses it
 * as the module loads.
 */
const field = <FormGhost fields={1} testID="forced-ghost-field" />;

/**
 * The type demands a body for each kind except deletion, so a new kind won't compile until it has
 * one here. The fragments leave the spacing to the column around them, while the terms bring their
 * own column for the consent form.
 */
const BODIES: Readonly<Record<Exclude<ForcedActionKind, 'account_deletion'>, ReactNode>> = {
  password_change: (
    <>
      {field}
      <AuthLinkGhost />
      {field}
      {field}
      <AuthPrimaryGhost />
    </>
  ),
  email_verification: (
    <>
      <AuthOtpGhost />
      <AuthPrimaryGhost />
      <AuthLinkGhost />
    </>
  ),
  terms_acceptance: (
    <GhostColumn testID="forced-ghost-consent">
      <View style={{ gap: Spacing.one }}>
        <TextBone fontSize={AUTH_GHOST.noteFontSize} width="50%" />
        <TextBone fontSize={AUTH_GHOST.noteFontSize} width="80%" />
      </View>
      <AuthCheckRowGhost lines={2} />
      <AuthCheckRowGhost />
      <AuthPrimaryGhost />
    </GhostColumn>
  ),
};
