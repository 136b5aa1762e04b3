import { Hono } from 'hono';

import { text } from '../../src/core/narrow';
import { newBackupCodes, securityOf } from '../auth/accounts';
import { deviceOf, redeemBackupCode } from '../auth/admission';
import { isUnderWay, redeemCode, sendCode } from '../auth/codes';
import { requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, noBody, requiredTexts } from '../requests';

const CODES = 10;
const FEW = 2;
const TRUST_MS = 30 * 24 * 3_600_000;

/** How a member sets up the second proof of a sign-in, and what belongs to it. */
export const secondFactor = new Hono()
  .get('/auth/2fa/status', (c) => {
    const member = requireMember(c);
    const { secondFactors, backupCodes, protectedSince } = securityOf(member);
    const enabled = secondFactors.length > 0;
    const { length: remaining } = backupCodes;
    if (enabled) showAuthenticator(member);
    return c.json({
      data: {
        enabled,
        enabledAt: enabled ? protectedSince : null,
        backupCodes: enabled
          ? {
              remaining,
              totalGenerated: CODES,
              exhausted: remaining === 0,
              lowCodesWarning: remaining > 0 && remaining <= FEW,
            }
          : null,
      },
    });
  })
  .post('/auth/2fa/setup', async (c) => {
    const member = requireMember(c);
    await noBody(c);
    showAuthenticator(member);
    const secret = 'JBSWY3DPEHPK3PXP';
    const otpauthUri = `otpauth://totp/Lumora:${member.userId}?secret=${secret}&issuer=Lumora`;
    return c.json({ data: { secret, otpauthUri, qrCodeDataUri: squares(otpauthUri) } });
  })
  .post('/auth/2fa/verify-setup', async (c) => {
    const member = requireMember(c);
    const { code } = requiredTexts(await jsonBody(c), ['code']);
    redeemCode(authenticatorOf(member), code);
    const backupCodes = newBackupCodes();
    const protectedSince = new Date().toISOString();
    Object.assign(securityOf(member), {
      secondFactors: ['totp', 'backup_code'],
      backupCodes,
      protectedSince,
    });
    member.twoFactorEnabled = true;
    return c.json({ data: { backupCodes } });
  })
  .post('/auth/2fa/disable', async (c) => {
    const member = requireMember(c);
    const body = await jsonBody(c);
    const { password } = requiredTexts(body, ['password']);
    const security = securityOf(member);
    // A member who never chose a password can't have it wrong.
    if (security.password !== null && password !== security.password)
      throw new Refusal(400, 'That password is not right');
    const code = text(body.code);
    if (code) proveAgain(member, code);
    Object.assign(security, { secondFactors: [], backupCodes: [] });
    security.trustedDevices.clear();
    member.twoFactorEnabled = false;
    return c.json({});
  })
  .post('/auth/2fa/backup-codes/regenerate', async (c) => {
    const member = requireMember(c);
    proveAgain(member, requiredTexts(await jsonBody(c), ['code']).code);
    const backupCodes = newBackupCodes();
    securityOf(member).backupCodes = backupCodes;
    return c.json({ data: { backupCodes } });
  })

  .get('/auth/2fa/trusted-devices', (c) => {
    const { trustedDevices } = securityOf(requireMember(c));
    const data = [...trustedDevices].map(([deviceId, trustedAt]) => ({
      deviceId,
      deviceName: deviceId === 'old-phone' ? null : 'Lumora on Android',
      isCurrent: deviceId === deviceOf(c),
      lastUsedAt: new Date(trustedAt).toISOString(),
      expiresAt: new Date(trustedAt + TRUST_MS).toISOString(),
    }));
    return c.json({ data });
  })
  .delete('/auth/2fa/trusted-devices/:id', (c) => {
    securityOf(requireMember(c)).trustedDevices.delete(c.req.param('id'));
    return c.body(null, 204);
  })
  .delete('/auth/2fa/trusted-devices', (c) => {
    securityOf(requireMember(c)).trustedDevices.clear();
    return c.body(null, 204);
  });

const authenticatorOf = ({ userId }: Member) => `authenticator ${userId}`;

/** Whoever is busy with these settings has the authenticator app at hand. */
function showAuthenticator(member: Member): void {
  if (isUnderWay(authenticatorOf(member), 'authenticator')) return;
  sendCode(authenticatorOf(member), { via: 'authenticator', to: member.email ?? member.userId });
}

function proveAgain(member: Member, code: string): void {
  if (/^\d{6}$/.test(code)) redeemCode(authenticatorOf(member), code);
  else redeemBackupCode(member, code);
}

/** Looks like a code to scan; the simulated phone's authenticator needs none. */
function squares(seed: string): string {
  const size = 21;
  const isDark = (index: number) => (seed.charCodeAt(index % seed.length) * (index + 7)) % 5 < 2;
  const path = Array.from({ length: size * size }, (_, index) =>
    isDark(index) ? `M${index % size} ${Math.floor(index / size)}h1v1h-1z` : '',
  ).join('');
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-1 -1 23 23"><path d="${path}"/></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}
