import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';

import { control, trouble } from '../../../../tools/jest/control';
import { InApp } from '../../../../tools/jest/inApp';
import { resolveMentionReferenceSpans, type CommunityMentionChip } from '../../model/rules/mentions';
import { CommunityMentionInput, type CommunityMentionFieldProps } from './useCommunityMentionField';

const written = { text: '', chips: [] as CommunityMentionChip[] };

function Composer(field: Partial<CommunityMentionFieldProps>) {
  const [text, setText] = useState('');
  const [chips, setChips] = useState<CommunityMentionChip[]>([]);
  Object.assign(written, { text, chips });
  return (
    <CommunityMentionInput
      locale="en"
      accessibilityLabel="Your post"
      value={text}
      onValueChange={setText}
      chips={chips}
      onChipsChange={setChips}
      {...field}
    />
  );
}

const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Your post'), text);

test('an at sign and two letters offer what can be mentioned, and a pick is a link', async () => {
  render(<Composer />, { wrapper: InApp });
  type('See @');
  screen.getByText('Type at least 2 characters.');
  type('See @metropolis');
  fireEvent.press(await screen.findByText('Metropolis'));

  expect(written.text).toBe('See @Metropolis (1927) ');
  expect(resolveMentionReferenceSpans(written.text, written.chips)).toEqual([
    expect.objectContaining({ kind: 'TITLE', startOffset: 4, endOffset: 22 }),
  ]);
  expect(screen.queryByLabelText('Mention something')).toBeNull();
});

test('a member stays plain text, and the words after the name look nothing up', async () => {
  render(<Composer />, { wrapper: InApp });
  type('@late');
  fireEvent.press(await screen.findByText('@late-show'));
  expect(written).toEqual({ text: '@late-show ', chips: [] });
  type('@late-show is right');
  expect(screen.queryByLabelText('Mention something')).toBeNull();
});

test('a failed search can be repeated', async () => {
  await trouble({ kind: 'broken', path: '/community/mentions', times: 1 });
  render(<Composer />, { wrapper: InApp });
  type('@nosferatu');
  fireEvent.press(await screen.findByText('Try again'));
  await screen.findByText('Nosferatu');
});

test('a field for titles offers nothing else, and says when some are missing', async () => {
  await control('/catalogue', { degradedSearches: 1 });
  render(<Composer scopes={['TITLES', 'EPISODES']} belowFloor />, { wrapper: InApp });
  type('@metropolis');
  await screen.findByText('Some titles may be missing right now.');
  expect(screen.getAllByRole('tab').map((tab) => tab.props.accessibilityState.disabled)).toEqual([
    false,
    true,
  ]);
  screen.getByText("New accounts can't mention members yet.");

  type('@metropolis.');
  await waitFor(() => expect(screen.queryByLabelText('Mention something')).toBeNull());
});
