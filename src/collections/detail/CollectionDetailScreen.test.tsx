import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Alert, StyleSheet } from 'react-native';
import type { ReactTestInstance } from 'react-test-renderer';

import { collectionId, publicId } from '../../../backend/data/publicIds';
import { asMember } from '../../../tools/jest/asMember';
import { trouble } from '../../../tools/jest/control';
import { signIn } from '../../../tools/jest/session';
import {
  bulkUpdateCollectionMembers,
  fetchAllCollectionMemberIds,
  fetchCollection,
  removeCollectionMember,
} from '../collectionsApi';
import { MAX_STAGED_TITLES } from '../limits';
import { CollectionDetailScreen } from './CollectionDetailScreen';
import { CollectionSuggestionsList } from './CollectionSuggestionsList';

const OWN = collectionId('For Sunday’s guests');
const EVERYBODYS = collectionId('shadows-on-the-wall');

/** Answers the titles in their order. */
async function open(id: string, account?: string) {
  const wrapper = asMember(await signIn(account));
  const { members } = await fetchCollection(id);
  render(<CollectionDetailScreen locale="en" collectionId={id} />, { wrapper });
  const titles = members.map(({ card }) => card?.title ?? '');
  await screen.findByText(titles[0]!);
  const anyTitle = new RegExp(`^(${titles.join('|')})$`);
  const rows = () =>
    screen
      .getAllByText(anyTitle)
      .sort((a, b) => topOf(a) - topOf(b))
      .map(({ props }) => props.children);
  return { titles, rows };
}

/** The list moves its rows without changing their order in the tree. */
function topOf({ props, parent }: ReactTestInstance): number {
  const top = StyleSheet.flatten(props.style)?.top;
  return typeof top === 'number' || !parent ? Number(top) : topOf(parent);
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const menuOf = (index: number) =>
  fireEvent.press(screen.getAllByRole('button', { name: 'More actions' })[index]!);

test('a title moves at once, and back when the order was changed elsewhere', async () => {
  const { titles, rows } = await open(OWN, 'collector@lumora.example');
  const [first, second] = titles;
  const ids = await fetchAllCollectionMemberIds(OWN);
  menuOf(0);
  press('Move down');
  await waitFor(() => expect(rows().slice(0, 2)).toEqual([second, first]));
  await screen.findByText('The new order is saved');
  expect(await fetchAllCollectionMemberIds(OWN)).toEqual([ids[1], ids[0], ...ids.slice(2)]);

  await removeCollectionMember(OWN, ids[2]!);
  menuOf(0);
  press('Move down');
  await screen.findByText('The order changed somewhere else. Reload and try again.');
  expect(rows().slice(0, 2)).toEqual([second, first]);
});

test('titles that could not be removed stay selected', async () => {
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
  const { titles } = await open(OWN, 'collector@lumora.example');
  const ids = await fetchAllCollectionMemberIds(OWN);
  fireEvent(screen.getByText(titles[0]!), 'longPress');
  fireEvent.press(screen.getAllByRole('checkbox')[1]!);
  const results = [
    { id: ids[0], ok: true, member: false, changed: true, reason: null },
    { id: ids[1], ok: false, member: true, changed: false, reason: 'Not now' },
  ];
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({ results, withdrewFromPublic: false }));
  press('Remove (2)');
  await screen.findByText('1 removed · 1 could not be updated');
  expect(screen.getByText('1 selected')).toBeOnTheScreen();
  expect(screen.getByRole('checkbox', { checked: true })).toBeOnTheScreen();
});

test('a title that was added counts once, though another was refused', async () => {
  const { titles } = await open(OWN, 'collector@lumora.example');
  const [general, rush] = [publicId('movie', 'the-general'), publicId('movie', 'the-gold-rush')];
  press('Add titles');
  fireEvent.changeText(screen.getByLabelText('Search films and shows'), 'the g');
  fireEvent.press(await screen.findByRole('button', { name: /^The General/ }));
  fireEvent.press(screen.getByRole('button', { name: /^The Gold Rush/ }));
  const counted = `Selected: ${titles.length + 2} of ${MAX_STAGED_TITLES}`;
  screen.getByText(counted);

  await bulkUpdateCollectionMembers(OWN, { add: [general] });
  const results = [
    { id: general, ok: true, member: true, changed: true, reason: null },
    { id: rush, ok: false, member: false, changed: false, reason: 'Not now' },
  ];
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({ results, withdrewFromPublic: false }));
  press('Done');
  await screen.findByText('1 could not be updated');
  await screen.findByText(counted);
});

test('a title is suggested once, and a used up day stops until the sheet opens again', async () => {
  await open(EVERYBODYS);
  const search = (text: string) =>
    fireEvent.changeText(screen.getByLabelText('Search for a title to suggest'), text);
  const suggestions = () =>
    jest.mocked(fetch).mock.calls.filter(([url]) => String(url).endsWith('/suggestions')).length;

  press('Suggest a title');
  search('the g');
  const general = await screen.findByRole('button', { name: /^The General/ });
  fireEvent.press(general);
  fireEvent.press(general);
  await screen.findByText('Suggested');
  expect(suggestions()).toBe(1);

  await trouble({
    kind: 'error',
    path: `/library/collections/${EVERYBODYS}/suggestions`,
    status: 409,
    message: 'That was your last one.',
    errorCode: 'SUGGESTIONS_DAILY_LIMIT_REACHED',
    times: 1,
  });
  const rush = screen.getByRole('button', { name: /^The Gold Rush/ });
  fireEvent.press(rush);
  await screen.findByText('That was your last one.');
  expect(rush).toBeDisabled();

  press('Close');
  press('Suggest a title');
  expect(screen.queryByText('That was your last one.')).toBeNull();
  search('the g');
  expect(await screen.findByRole('button', { name: /^The Gold Rush/ })).toBeEnabled();
});

test('suggestions that fail after their sheet was closed are heard of', async () => {
  await open(EVERYBODYS);
  await trouble({ kind: 'broken', path: `/library/collections/${EVERYBODYS}/suggestions` });
  press('Suggest a title');
  fireEvent.changeText(screen.getByLabelText('Search for a title to suggest'), 'the g');
  fireEvent.press(await screen.findByRole('button', { name: /^The General/ }));
  fireEvent.press(screen.getByRole('button', { name: /^The Gold Rush/ }));
  press('Close');
  await screen.findByText('Not sent: “The General, The Gold Rush”. Something broke');
});

test('suggested titles are there again after a change of language and back', async () => {
  const wrapper = asMember(await signIn('collector@lumora.example'));
  const list = (locale: 'en' | 'de') => (
    <CollectionSuggestionsList
      locale={locale}
      collectionId={collectionId('Three is enough')}
      endReachedSignal={0}
    />
  );
  render(list('en'), { wrapper });
  for (const [locale, kind] of [
    ['en', /^TV ·/],
    ['de', /^Serie ·/],
    ['en', /^TV ·/],
  ] as const) {
    screen.rerender(list(locale));
    await screen.findByText(kind);
  }
});
