/*
 * Renders the help routes in a test router and reads them as a person would, by text, label and
 * role. Where a test needs certain answers, it sets them through `control` or `trouble` before it
 * opens a path; after that it waits with `findBy` queries, because the content arrives
 * asynchronously. The table at the end checks the direction rule directly, without a screen.
 */
import { fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';

import { control, trouble, type Trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { HelpCategorySlugArticleSlugRoute, HelpCategorySlugIndexRoute, HelpIndexRoute } from './helpRoutes';
import { firstStrongDirection } from './rules';

const open = (path: string) =>
  renderRouter(
    {
      '[locale]/help/index': HelpIndexRoute,
      '[locale]/help/[categorySlug]/index': HelpCategorySlugIndexRoute,
      '[locale]/help/[categorySlug]/[articleSlug]': HelpCategorySlugArticleSlugRoute,
    },
    { initialUrl: `/en/help${path}`, wrapper: InApp },
  );

/**
 * Keeps only the path of each request, so a match can't come from the host or the query. `new URL`
 * throws on a relative address, so this counts on absolute ones.
 */
const requests = () => jest.mocked(fetch).mock.calls.map(([url]) => new URL(String(url)).pathname);

test('a desk that isn’t offered leaves the mail address, and is asked about again by the next screen', async () => {
  await control('/support', { deskOffered: false });
  open('');
  await screen.findByText('Popular questions');
  // `queryByText` gives null where `getByText` would throw, and `waitFor` repeats the check until
  // the link is gone.
  await waitFor(() => expect(screen.queryByText('Contact us')).toBeNull());
  screen.getByText('support@lumora.example');

  await control('/support', { deskOffered: true });
  open('');
  await screen.findByText('Contact us');
});

test('the help centre shows what this app has, and a search what was found for it', async () => {
  open('');
  await screen.findByRole('link', { name: /How does a download work/ });
  screen.getByRole('link', { name: 'Community' });
  expect(screen.queryByText('News')).toBeNull();
  expect(screen.queryByText(/subtitles/)).toBeNull();

  const field = screen.getByLabelText('Search for help');
  fireEvent.changeText(field, 'zeppelin');
  await screen.findByText('No answers found. Try other words, or contact us.');
  fireEvent.changeText(field, 'spoiler');
  fireEvent.press(await screen.findByRole('link', { name: /How do I hide a spoiler/ }));
  await screen.findByText(/^Mark your post as a spoiler/);
});

test.each<Trouble['kind']>(['broken', 'malformed'])(
  'a %s help centre comes back with one press',
  async (kind) => {
    // One failure only, so that the read after the press can succeed.
    await trouble({ kind, path: '/faq/categories', times: 1 });
    open('');
    fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
    await screen.findByText('Topics');
  },
);

test('a page that is gone says so, and one that this app hasn’t isn’t asked for', async () => {
  open('/downloads/nothing');
  await screen.findByText('Page not found');
  open('/streaming');
  await screen.findByText('Page not found');
  // An empty list shows that the page was refused without a request for that category.
  expect(requests().filter((path) => path.includes('streaming'))).toEqual([]);
});

// Digits, signs and spaces have no direction: “12: ” is passed over and the first Hebrew letter
// decides, while the H of “Hello” wins over the Arabic after it. The last row has no letter and
// gives null.
test.each([
  ['12: שלום', 'rtl'],
  ['– Hello سلام', 'ltr'],
  ['ひらがな', 'ltr'],
  ['12 %! 🎬', null],
])('"%s" runs %s', (text, direction) => {
  expect(firstStrongDirection(text)).toBe(direction);
});
