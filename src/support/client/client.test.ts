import { HELP_CENTRE } from '../../../backend/data/helpCentre';
import { GUEST_TOKEN } from '../../../backend/data/supportRequests';
import { signIn } from '../../../tools/jest/session';
import { fields } from '../../core/narrow';
import {
  createTicket,
  fetchGuestTicket,
  fetchMyTickets,
  fetchSupportDeskOffered,
  fetchTicket,
  guestTokenFromAccessUrl,
  replyToGuestTicket,
  replyToTicket,
  sendGuestContact,
  uploadGuestTicketAttachments,
  uploadTicketAttachments,
} from './deskApi';
import { fetchFaqArticle, fetchFaqCategories, fetchFaqCategory, searchFaq } from './faqApi';
import { faqPlainParagraphs } from './faqText';

const question = { subject: 'Hello', message: 'Where do I find silent films?', category: 'general' };
const photo = { uri: 'file:///photo.jpg', name: 'photo.jpg', type: 'image/jpeg' };

// The stand-in backend refuses a session where none belongs, and a request without one where it does.
test('a member writes, is answered and adds photos; help and a guest’s thread stay without the session', async () => {
  // The session stays in place to the end, so the guest and help calls below show that they leave
  // it out even when there is one.
  await signIn();
  const { ticketId } = fields((await createTicket(question))?.data) ?? {};
  const { id } = fields((await replyToTicket(String(ticketId), 'With a live piano, please.'))?.data) ?? {};
  // Photos hang on a message, not on the ticket, hence the reply's id. Sending two covers several
  // files in one upload.
  await uploadTicketAttachments(String(ticketId), String(id), [photo, photo]);
  // The question itself counts as the first message, the reply as the second.
  expect((await fetchTicket(String(ticketId)))?.messages).toHaveLength(2);
  expect(await fetchMyTickets(0)).toMatchObject({ content: [{ subject: 'Hello' }], totalPages: 1 });

  // The link is read from the top of this answer, while a member's new ticket has its id under
  // `data`.
  const answer = await sendGuestContact({ ...question, name: 'Rosa', email: 'rosa@lumora.example' });
  const token = guestTokenFromAccessUrl(String(answer?.guestAccessUrl)) ?? '';
  const reply = await replyToGuestTicket(token, 'With a live piano, please.');
  await uploadGuestTicketAttachments(token, String(fields(reply?.data)?.id), [photo]);
  // Two empty objects match any two messages, but the length has to be exactly two.
  expect(await fetchGuestTicket(token)).toMatchObject({ guestName: 'Rosa', messages: [{}, {}] });

  expect(await fetchFaqCategories()).toHaveLength(HELP_CENTRE.length);
  expect(await fetchFaqCategory('news')).toMatchObject({ articleCount: 0, articles: [] });
  // Unencoded, the "&" would end the query after "spam ".
  expect(await searchFaq('spam & code')).toEqual([]);
  // The slash has to stay inside the slug; a 404 is passed on as an error and not turned into
  // null.
  await expect(fetchFaqArticle('downloads', 'a/b')).rejects.toMatchObject({ status: 404 });
});

// Only the boolean `true` is a yes, so the text "true" counts as a no.
test.each([
  ['offered', { data: { inAppDesk: true } }, true],
  ['not offered', { data: { inAppDesk: false } }, false],
  ['a yes that is none', { data: { inAppDesk: 'true' } }, false],
  ['nothing said', {}, false],
])('the desk is %s', async (_, answer, expected) => {
  jest.mocked(fetch).mockResolvedValueOnce(Response.json(answer));
  expect(await fetchSupportDeskOffered('lumora')).toBe(expected);
});

test('a backend without a desk offers none, a broken one says nothing about it', async () => {
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({}, { status: 404 }));
  expect(await fetchSupportDeskOffered('lumora')).toBe(false);
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({}, { status: 500 }));
  await expect(fetchSupportDeskOffered('lumora')).rejects.toMatchObject({ status: 500 });
});

test('a broken entry costs neither the list nor what is sound in it', async () => {
  // The null entry is dropped whole. The second loses a name that isn't text and a count that
  // isn't a number, and keeps its slug.
  const data = [null, { slug: 'account', name: 5, articleCount: '3' }];
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({ data }));
  expect(await fetchFaqCategories()).toEqual([{ slug: 'account' }]);
});

// The token has exactly 64 characters: 65 must not be cut down to a fitting 64, and `slice(1)`
// leaves 63.
test.each([
  ['a mailed link', `https://lumora.example/de/support/guest/${GUEST_TOKEN}?from=mail`, GUEST_TOKEN],
  ['a bare path', `/support/guest/${GUEST_TOKEN}`, GUEST_TOKEN],
  ['one character too many', `/support/guest/${GUEST_TOKEN}a`, null],
  ['one too few', `/support/guest/${GUEST_TOKEN.slice(1)}`, null],
  ['none', null, null],
])('the token of a guest’s thread comes from its link: %s', (_, url, token) => {
  expect(guestTokenFromAccessUrl(url)).toBe(token);
});

// Pairs of Markdown and the paragraphs expected from it. Marks go, but underscores and stars
// survive in code, in addresses, inside words and between spaces.
test.each([
  ['nothing', ' \n\n \n', []],
  ['lines stay lines', 'One\r\ntwo', ['One\ntwo']],
  ['a heading', '## Title\n\nText', ['Title', 'Text']],
  ['bullets, also further in', '- one\n  * two', ['• one\n• two']],
  ['a numbered list', '1. one\n2. two', ['1. one\n2. two']],
  ['marks', '**a b** __c__ *d* _e_ ***f***', ['a b c d e f']],
  ['names that look like marks', 'snake_case_name 2 * 3 * 4', ['snake_case_name 2 * 3 * 4']],
  ['code', 'Run `a_b_c *d*`\n\n```sh\n# _x_\n```', ['Run a_b_c *d*', '# _x_']],
  ['a link', '[Our _site_](https://a.example/b_c_d "Title")', ['Our site (https://a.example/b_c_d)']],
  ['a picture', 'See ![the map](map.png).', ['See the map.']],
  ['a quote', '> Well\n>said', ['Well\nsaid']],
])('an article as plain paragraphs: %s', (_, markdown, paragraphs) => {
  expect(faqPlainParagraphs(markdown)).toEqual(paragraphs);
});
