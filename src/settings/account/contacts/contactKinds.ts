import type { KeyboardTypeOptions } from 'react-native';

import { contactEntry, type ContactEntry } from '../../../auth/account/accountRecords';
import {
  addEmail,
  listEmails,
  listPhones,
  removeEmail,
  removePhone,
  requestAddPhone,
  resendEmailVerification,
  setPrimaryEmail,
  setPrimaryPhone,
  updateEmailLabel,
  updatePhoneLabel,
  verifyAddedEmail,
  verifyAddedPhone,
} from '../../../auth/account/contacts';
import { normalizePhoneIdentifier } from '../../../auth/phone/phoneInput';
import type { ApiRequestOptions } from '../../../core/api/apiClient';
import { fields, listOf, text } from '../../../core/narrow';
import { needed } from '../../../core/needed';
import type { LocaleCode } from '../../../i18n/locales';

export const MAX_CONTACTS = 5;
export const MAX_LABEL_LENGTH = 50;

/** One address or number of the member. */
export type Contact = ContactEntry & { value: string };

/** Where a code went, and for numbers by which channel. */
export type SentCode = { sentTo: string; via?: string };

/** All in which the page of addresses differs from the page of numbers. */
export type ContactKind = {
  /** Where its texts stand. */
  tree: string;
  testID: string;
  list(options: ApiRequestOptions, unmask: boolean): Promise<Contact[]>;
  remove(id: string, locale: LocaleCode): Promise<unknown>;
  setPrimary(id: string, locale: LocaleCode): Promise<unknown>;
  updateLabel(id: string, label: string | null, locale: LocaleCode): Promise<unknown>;
  /** Sends the verification of a listed value again. */
  resend?(id: string, locale: LocaleCode): Promise<unknown>;
  request(value: string, locale: LocaleCode, channel?: string): Promise<SentCode>;
  verify(value: string, code: string, locale: LocaleCode): Promise<unknown>;
  /** Codes may go by WhatsApp. */
  channelChoice?: boolean;
  valueKey: string;
  changeValueKey: string;
  /** How the text that tells where the code went names that place. */
  sentKey: string;
  keyboard: KeyboardTypeOptions;
  codeKeyboard: KeyboardTypeOptions;
};

export const EMAIL_CONTACT_KIND: ContactKind = {
  tree: 'settings.emails',
  testID: 'settings-emails',
  list: async (options, unmask) => contacts(await listEmails(options, unmask)),
  remove: (id, locale) => removeEmail(id, { locale }),
  setPrimary: (id, locale) => setPrimaryEmail(id, { locale }),
  updateLabel: (id, label, locale) => updateEmailLabel(id, label, { locale }),
  resend: (id, locale) => resendEmailVerification(id, { locale }),
  async request(email, locale) {
    const answer = fields(await addEmail(email, { locale }));
    return { sentTo: text(fields(answer?.data)?.email) ?? email };
  },
  verify: (email, code, locale) => verifyAddedEmail(email, code.toUpperCase(), { locale }),
  valueKey: 'emailLabel',
  changeValueKey: 'auth.registerPage.emailSent.wrongEmail',
  sentKey: 'email',
  keyboard: 'email-address',
  codeKeyboard: 'default',
};

export const PHONE_CONTACT_KIND: ContactKind = {
  tree: 'settings.phones',
  testID: 'settings-phones',
  list: async (options, unmask) => contacts(await listPhones(options, unmask)),
  remove: (id, locale) => removePhone(id, { locale }),
  setPrimary: (id, locale) => setPrimaryPhone(id, { locale }),
  updateLabel: (id, label, locale) => updatePhoneLabel(id, label, { locale }),
  async request(typed, locale, channel) {
    const phone = normalizePhoneIdentifier(typed);
    const sent = fields(fields(await requestAddPhone(phone, { locale }, channel))?.data);
    return { sentTo: text(sent?.phoneNumber) ?? phone, via: text(sent?.channel) };
  },
  verify: (typed, code, locale) => verifyAddedPhone(normalizePhoneIdentifier(typed), code, { locale }),
  channelChoice: true,
  valueKey: 'phoneLabel',
  changeValueKey: 'auth.phoneAuth.changeNumber',
  sentKey: 'phone',
  keyboard: 'phone-pad',
  codeKeyboard: 'number-pad',
};

function contacts(answer: unknown): Contact[] {
  return needed(listOf(contact)(fields(answer)?.data));
}

function contact(value: unknown): Contact | undefined {
  const entry = contactEntry(value);
  const written = entry?.email ?? entry?.phoneNumber;
  return entry && written ? { ...entry, value: written } : undefined;
}
