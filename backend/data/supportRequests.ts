import type { SupportTicketStatus } from '../../src/support/client/records';
import type { Words } from './model';

/** Signs in by e-mail like everybody, and has written to the desk often. */
export const FREQUENT_WRITER = 'regular@lumora.example';

/** The key to a thread that a guest began. */
export const GUEST_TOKEN = 'guest-thread-of-the-stand-in-backend-0123456789-abcdefghijklmno_';

const STATUSES: SupportTicketStatus[] = [
  'OPEN',
  'IN_PROGRESS',
  'WAITING_ON_USER',
  'RESOLVED',
  'CLOSED',
  'SPAM',
];

const QUESTIONS = [
  'The download of Nosferatu stops at 80 percent. What can I do?',
  'The poster of Metropolis shows another film.',
  'Is there a way to sort my watchlist by length?',
  'I get no notification when an episode comes out.',
  'Two of my lists have the same name after I copied one.',
  'The synopsis of The General gives the ending away!',
  'Can I use the app on two phones with one account?',
  'The search doesn’t find films by their original title.',
];

export type WrittenRequest = {
  status: SupportTicketStatus;
  messages: { staff: boolean; text: Words }[];
};

const ANSWERED: WrittenRequest = {
  status: 'WAITING_ON_USER',
  messages: [
    {
      staff: false,
      text: { en: 'I can’t send films to my download manager any more. Since when is that so?' },
    },
    {
      staff: true,
      text: {
        en: 'Thanks for writing to us! Which download manager do you use, and what does the app say when you press the button?',
        de: 'Danke für deine Nachricht! Welchen Download-Manager benutzt du, und was sagt die App, wenn du auf den Knopf drückst?',
        es: '¡Gracias por escribirnos! ¿Qué administrador de descargas usas y qué dice la app cuando tocas el botón?',
        ar: 'شكرًا على رسالتك! أي مدير تنزيلات تستخدم، وماذا يقول التطبيق عندما تضغط على الزر؟',
      },
    },
  ],
};

const IN_ARABIC: WrittenRequest = {
  status: 'OPEN',
  messages: [
    {
      staff: false,
      text: { en: 'لا تظهر الترجمة العربية لبعض العناوين.\nهل يمكنكم إضافتها إلى فيلم Metropolis؟' },
    },
  ],
};

/** The newest first. */
export const FREQUENT_REQUESTS: WrittenRequest[] = [
  ANSWERED,
  IN_ARABIC,
  ...Array.from({ length: 43 }, (_, index): WrittenRequest => {
    const question = QUESTIONS[index % QUESTIONS.length] ?? '';
    return {
      status: STATUSES[index % STATUSES.length] ?? 'OPEN',
      messages: [{ staff: false, text: { en: question } }],
    };
  }),
];
