/**
 * Describes the ready-made answers that the team can send, each with its phrasings grouped by
 * language. Every answer has English, and the other languages vary, so a lookup by language can
 * find nothing. The placeholders are ordinary text inside the phrasings: a new translation has to
 * spell them exactly as they are.
 */
export type QuickReplySeed = {
  id: string;
  title: string;
  /**
   * The answers below use ANY, REQUEST and REPORT. The type is a plain string, so the compiler
   * won't notice a misspelt one.
   */
  context: string;
  /** By language; one of them is taken each time. */
  phrasings: Record<string, string[]>;
};

/** What the team has ready from the start. `{member_name}` and `{agent_name}` are filled in. */
export const QUICK_REPLIES: readonly QuickReplySeed[] = [
  {
    id: 'thanks',
    title: 'Thank you',
    context: 'ANY',
    phrasings: {
      en: ['Thank you, {member_name}. We have passed it on.'],
      de: ['Danke, {member_name}. Wir haben es weitergegeben.'],
      ar: ['شكرًا {member_name}، لقد أوصلنا رسالتك.'],
    },
  },
  {
    id: 'looking',
    title: 'We are looking for it',
    context: 'REQUEST',
    phrasings: {
      en: ['Hello {member_name}, we are looking for a good copy. You will hear from us here.'],
      de: ['Hallo {member_name}, wir suchen nach einer guten Kopie und melden uns hier.'],
    },
  },
  {
    id: 'arrived',
    title: 'It has arrived',
    context: 'REQUEST',
    phrasings: {
      en: ['Good news, {member_name}: it is here now. Enjoy! {agent_name}'],
      de: ['Gute Nachricht, {member_name}: Der Film ist da. Viel Spaß! {agent_name}'],
    },
  },
  {
    id: 'report-checked',
    title: 'Report checked',
    context: 'REPORT',
    phrasings: { en: ['We have looked into your report. Thank you for keeping this place kind.'] },
  },
];
