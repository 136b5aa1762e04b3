import { Hono } from 'hono';

import { endOtherSessions } from '../account/security';
import { memberById, memberInAnyCase } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, noBody, requiredTexts } from '../requests';
import { securityOf } from './accounts';
import { redeemCode, sendCode } from './codes';
import { conditions } from './conditions';
import { DEMANDS, type Demand } from './demands';
import { deliver } from './messages';

const DAYS_TO_CANCEL = 30;

/** By which a member does what they owe. They work for whoever owes anything, or no gate could be left. */
export const gates = new Hono()
  .get('/user/consent', (c) => {
    const { termsAcceptedAt, ageConfirmed, acceptedVersions } = memberInAnyCase(c);
    const { terms = null, privacy = null } = acceptedVersions ?? {};
    const versions = { termsVersion: terms, privacyVersion: privacy };
    return c.json({
      data: { termsAcceptedAt, privacyAcceptedAt: termsAcceptedAt, ageConfirmed, ...versions },
    });
  })
  .patch('/user/consent', async (c) => {
    const member = memberInAnyCase(c);
    const body = await jsonBody(c);
    const consent = requiredTexts(body, [
      ...(['termsAcceptedAt', 'termsVersion'] as const),
      ...(['privacyAcceptedAt', 'privacyVersion'] as const),
    ]);
    if (body.ageConfirmed !== true) throw new Refusal(400, 'Please confirm your age to continue.');
    const stale = member.requiredActions.some(
      ({ documentKey, versionLabel }) =>
        versionLabel !== (documentKey === 'TERMS' ? consent.termsVersion : consent.privacyVersion),
    );
    if (stale) throw new Refusal(409, 'The terms have changed', { errorCode: 'LEGAL_VERSION_NOT_CURRENT' });
    Object.assign(member, {
      termsAcceptedAt: consent.termsAcceptedAt,
      acceptedVersions: { terms: consent.termsVersion, privacy: consent.privacyVersion },
      ageConfirmed: true,
      requiredActions: [],
    });
    settle(DEMANDS.terms);
    return c.json({ data: { recorded: true } });
  })

  .post('/auth/password/change', async (c) => {
    const member = memberInAnyCase(c);
    const security = securityOf(member);
    const names = ['currentPassword', 'newPassword', 'confirmPassword'] as const;
    const { currentPassword, newPassword, confirmPassword } = requiredTexts(await jsonBody(c), names);
    // A member who never chose a password can still be made to change it: any will do then.
    if (security.password !== null && currentPassword !== security.password)
      throw wrongField('currentPassword', 'That password is not right');
    if (newPassword.length < 8) throw wrongField('newPassword', 'Use at least 8 characters');
    if (confirmPassword !== newPassword) throw wrongField('confirmPassword', "The two passwords don't match");
    security.password = newPassword;
    member.hasPassword = true;
    endOtherSessions(member.userId);
    settle(DEMANDS.password);
    return c.json({ message: 'Your password was changed' });
  })
  .post('/auth/password-reset/request', async (c) => {
    const { email } = requiredTexts(await jsonBody(c), ['email']);
    deliver({ via: 'mail', to: email, code: '', link: '/en/auth/reset-password' });
    return c.json({ message: 'A reset link is on its way' });
  })

  .post('/auth/verification/resend', async (c) => {
    const { email } = requiredTexts(await jsonBody(c), ['email']);
    sendCode(`verify ${memberInAnyCase(c).userId}`, { via: 'mail', to: email });
    return c.json({ message: 'A new code is on its way' });
  })
  .post('/auth/verification/verify-code', async (c) => {
    const { code, userId } = requiredTexts(await jsonBody(c), ['code', 'userId']);
    const member = memberById(userId);
    if (!member || member !== memberInAnyCase(c)) throw new Refusal(404, 'There is no such member');
    redeemCode(`verify ${userId}`, code);
    settle(DEMANDS.email);
    return c.json({ message: 'Your email address is verified' });
  })

  .get('/user/account/delete/status', (c) => {
    const { deletionAt } = memberInAnyCase(c);
    const isPending = deletionAt !== undefined || conditions.current.demand === DEMANDS.deletion;
    return c.json(isPending ? { isPending, daysRemaining: DAYS_TO_CANCEL, canCancel: true } : { isPending });
  })
  .post('/user/account/delete/cancel', async (c) => {
    memberInAnyCase(c).deletionAt = undefined;
    await noBody(c);
    settle(DEMANDS.deletion);
    return c.json({ message: 'Your account stays' });
  });

/** What was demanded is done. */
function settle(demand: Demand): void {
  if (conditions.current.demand === demand) conditions.current.demand = null;
}

function wrongField(field: string, message: string): Refusal {
  return new Refusal(400, message, { errors: [{ field, message }] });
}
