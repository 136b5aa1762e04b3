/*
 * Checks the label rules with tables, then drives the statements screen through an appeal, a
 * failed appeal and a failed refresh. The tables call plain functions and need no rendering. The
 * screen tests start with `open`, which waits for the first row, so that the lookups after it need
 * not wait. The small helpers search the screen anew at each call and so do not hold on to an old
 * element.
 */
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react-native';

import { asMember } from '../../../tools/jest/asMember';
import { signIn } from '../../../tools/jest/session';
import { CommunityStatementsScreen } from './CommunityStatementsScreen';
import {
  isStatementLocaleForeign,
  statementActionKindKey,
  statementOverturnedKey,
  statementStatusKey,
} from './statementLabels';
import { formatStatementDateTime } from './StatementRow';

// `A_NEW_KIND` is a target that the labels do not know, so the plain name of the action has to do.
// `WARN` drops even a known target, because only `HIDE` and `REMOVE` take a suffix.
test.each([
  ['HIDE', 'LIST_COMMENT', 'HIDE_LIST_COMMENT'],
  ['HIDE', null, 'HIDE'],
  ['REMOVE', 'A_NEW_KIND', 'REMOVE'],
  ['WARN', 'POST', 'WARN'],
])('%s of %s is called %s', (action, target, key) => {
  expect(statementActionKindKey(action, target)).toBe(`community.statements.kind.${key}`);
});

test.each([
  [false, false, 'active', null],
  [false, true, null, 'overturned'],
  [true, true, 'withdrawn', 'overturned'],
])('withdrawn %s and overturned %s', (withdrawn, overturned, status, mark) => {
  // Null stays null here, so that a label left out is not compared with a key built from nothing.
  const key = (name: string | null) => name && `community.statements.${name}`;
  const statement = { withdrawn, overturned };
  expect([statementStatusKey(statement), statementOverturnedKey(statement)]).toEqual([
    key(status),
    key(mark),
  ]);
});

// The region counts for nothing except in Chinese, where it tells the script: `zh-TW` is
// traditional and `zh` is not, while `zh_Hant` and `zh-TW` agree. An unknown language is not
// called foreign.
test.each([
  ['de-AT', 'de', false],
  ['pt-BR', 'en', true],
  ['zh-TW', 'zh', true],
  ['zh_Hant', 'zh-TW', false],
  [null, 'en', false],
  ['', 'en', false],
])('a text in %s is foreign to a reader of %s: %s', (delivered, viewer, foreign) => {
  expect(isStatementLocaleForeign(delivered, viewer)).toBe(foreign);
});

test('a date that is none stays as it came', () => {
  expect(formatStatementDateTime('some day', 'en')).toBe('some day');
});

const open = async () => {
  const member = await signIn('banned@lumora.example');
  render(<CommunityStatementsScreen locale="en" />, { wrapper: asMember(member) });
  await screen.findByTestId('community-statement-statement-1');
};
/**
 * Looks inside one row, as others have a button of the same name. It gives null when there is
 * none, which is what the first test waits for after sending.
 */
const appealOf = (id: string) =>
  within(screen.getByTestId(`community-statement-${id}`)).queryByRole('button', { name: 'Appeal' });
const appeal = (id: string) => fireEvent.press(appealOf(id)!);
const field = () => screen.getByLabelText('Why should we look at this again?');

test('an appeal takes the place of its button, and what was typed waits for its own decision only', async () => {
  await open();
  appeal('statement-1');
  // With its spaces this is 23 characters long, but the trimmed 19 count, one short of the
  // minimum. The draft itself keeps the spaces, as the reopened field shows.
  fireEvent.changeText(field(), `  ${'x'.repeat(19)}  `);
  screen.getByText('Please write at least 20 characters.');
  fireEvent.press(screen.getByRole('button', { name: 'Cancel' }));

  appeal('statement-1');
  expect(field()).toHaveProp('value', `  ${'x'.repeat(19)}  `);
  fireEvent.changeText(field(), 'That was my brother, on my phone.');
  fireEvent.press(screen.getByRole('button', { name: 'Send appeal' }));
  await waitFor(() => expect(appealOf('statement-1')).toBeNull());
  screen.getByText("Appeal sent. We'll get back to you.");

  appeal('statement-2');
  expect(field()).toHaveProp('value', '');
});

test('a failed appeal keeps its text, and a failed refresh its rows', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await open();
  appeal('statement-1');
  fireEvent.changeText(field(), 'That was my brother, on my phone.');
  // Answers just the next request, so it is set after `open` has loaded the rows and right before
  // the press.
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({ message: 'Not today.' }, { status: 500 }));
  fireEvent.press(screen.getByRole('button', { name: 'Send appeal' }));
  await screen.findByText('Not today.');
  expect(field()).toHaveProp('value', 'That was my brother, on my phone.');

  jest.mocked(fetch).mockResolvedValueOnce(Response.json({ message: 'Nor this.' }, { status: 500 }));
  // Calls the handler of the refresh control directly; `act` lets the updates that it sets off be
  // applied.
  act(() => screen.getByTestId('community-statements').props.refreshControl.props.onRefresh());
  await screen.findByText('Nor this.');
  screen.getByTestId('community-statement-statement-1');
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await waitFor(() => expect(screen.queryByText('Nor this.')).toBeNull());
});
