import { Hono, type Context } from 'hono';

import { maskEmail, maskPhone } from '../../src/auth/masking';
import { isValidE164 } from '../../src/auth/phone/phoneInput';
import { redeemCode, sendCode } from '../auth/codes';
import { forgetAccountName, memberAt, nameAccount, requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, noBody, requiredTexts } from '../requests';
import { resettable } from '../state';

type Kind = 'email' | 'phone';
type Contact = {
  id: string;
  value: string;
  label: string | null;
  isPrimary: boolean;
  verified: boolean;
  addedAt: string;
};

const MOST = 5;

const lists = resettable(() => new Map<string, Contact[]>());

export const contacts = new Hono()
  .get('/auth/email', (c) => list(c, 'email'))
  .get('/auth/phone', (c) => list(c, 'phone'))
  .post('/auth/email/add', async (c) => {
    const { email } = requiredTexts(await jsonBody(c), ['email']);
    if (!/^\S+@\S+\.\S+$/.test(email)) throw wrong('email', 'This is no email address');
    checkFree(requireMember(c), 'email', email);
    sendCode(`add ${email}`, { via: 'mail', to: email });
    return c.json({ data: { email: maskEmail(email) } });
  })
  .post('/auth/email/add/verify-code', async (c) => {
    const { email, code } = requiredTexts(await jsonBody(c), ['email', 'code']);
    return add(c, 'email', email, code);
  })
  .post('/auth/phone/add', async (c) => {
    const body = await jsonBody(c);
    const { phoneNumber } = requiredTexts(body, ['phoneNumber']);
    if (!isValidE164(phoneNumber)) throw wrong('phoneNumber', 'This is no phone number');
    checkFree(requireMember(c), 'phone', phoneNumber);
    const channel = body.channel === 'whatsapp' ? 'whatsapp' : 'sms';
    sendCode(`add ${phoneNumber}`, { via: channel, to: phoneNumber });
    return c.json({ data: { phoneNumber: maskPhone(phoneNumber), channel } });
  })
  .post('/auth/phone/add/verify', async (c) => {
    const { phoneNumber, code } = requiredTexts(await jsonBody(c), ['phoneNumber', 'code']);
    return add(c, 'phone', phoneNumber, code);
  })
  .post('/auth/email/:id/resend-verification', async (c) => {
    await noBody(c);
    const { value } = found(c, 'email');
    sendCode(`add ${value}`, { via: 'mail', to: value });
    return c.json({ message: 'A new code is on its way' });
  });

for (const kind of ['email', 'phone'] as const) {
  contacts
    .post(`/auth/${kind}/:id/primary`, async (c) => {
      await noBody(c);
      const contact = found(c, kind);
      if (!contact.verified) throw new Refusal(409, 'Verify it first');
      const member = requireMember(c);
      for (const one of contactsOf(member, kind)) one.isPrimary = one === contact;
      member[kind] = contact.value;
      return c.json({ message: `${contact.value} is the main one now` });
    })
    .patch(`/auth/${kind}/:id`, async (c) => {
      const { label } = await jsonBody(c);
      found(c, kind).label = typeof label === 'string' ? label : null;
      return c.json({});
    })
    .delete(`/auth/${kind}/:id`, (c) => {
      const contact = found(c, kind);
      const member = requireMember(c);
      if (!canRemove(contact, member)) throw new Refusal(409, 'This one has to stay');
      keep(
        member,
        kind,
        contactsOf(member, kind).filter((one) => one !== contact),
      );
      forgetAccountName(contact.value);
      return c.json({ message: `${contact.value} was removed` });
    });
}

function contactsOf(member: Member, kind: Kind): Contact[] {
  const key = `${kind} ${member.userId}`;
  const known = lists.current.get(key);
  if (known) return known;
  const values = kind === 'email' ? member.emails : member.phones;
  const made = values.map((value, index) => ({
    id: crypto.randomUUID(),
    value,
    label: null,
    isPrimary: index === 0,
    verified: !value.startsWith('unconfirmed'),
    addedAt: member.createdAt,
  }));
  lists.current.set(key, made);
  return made;
}

function keep(member: Member, kind: Kind, contacts: Contact[]): void {
  lists.current.set(`${kind} ${member.userId}`, contacts);
  const values = contacts.filter(({ verified }) => verified).map(({ value }) => value);
  if (kind === 'email') member.emails = values;
  else member.phones = values;
}

function list(c: Context, kind: Kind): Response {
  const member = requireMember(c);
  const isOpen = c.req.query('unmask') === 'true';
  const mask = kind === 'email' ? maskEmail : maskPhone;
  const data = contactsOf(member, kind).map(({ value, ...contact }) => ({
    ...contact,
    [kind === 'email' ? 'email' : 'phoneNumber']: isOpen ? value : mask(value),
    canRemove: canRemove({ value, ...contact }, member),
  }));
  return c.json({ data });
}

function canRemove({ isPrimary }: Contact, { emails, phones }: Member): boolean {
  return !isPrimary && emails.length + phones.length > 1;
}

function add(c: Context, kind: Kind, value: string, code: string): Response {
  const member = requireMember(c);
  checkFree(member, kind, value);
  redeemCode(`add ${value}`, code);
  const all = contactsOf(member, kind);
  const isPrimary = all.length === 0;
  const addedAt = new Date().toISOString();
  keep(member, kind, [
    ...all,
    { id: crypto.randomUUID(), value, label: null, isPrimary, verified: true, addedAt },
  ]);
  if (isPrimary) member[kind] = value;
  nameAccount(value, member);
  return c.json({ message: 'Added' });
}

function found(c: Context, kind: Kind): Contact {
  const contact = contactsOf(requireMember(c), kind).find(({ id }) => id === c.req.param('id'));
  if (!contact) throw new Refusal(404, 'This one is not there any more');
  return contact;
}

function checkFree(member: Member, kind: Kind, value: string): void {
  if (memberAt(value)) throw wrong(kind === 'email' ? 'email' : 'phoneNumber', 'This one is in use already');
  if (contactsOf(member, kind).length >= MOST) throw new Refusal(409, `There can't be more than ${MOST}`);
}

function wrong(field: string, message: string): Refusal {
  return new Refusal(400, message, { errors: [{ field, message }] });
}
