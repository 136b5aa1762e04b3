import { Directory } from 'expo-file-system';
import { shareAsync } from 'expo-sharing';

import { forgetSharedDocuments, pickFolder, shareDocument } from './documents';

const document = (name: string) => ({ name, type: 'application/json', content: '{}' });
const about = { title: 'Export', appleType: 'public.json' };

test('a shared document stays for the app that reads it late, until the next one or the sign-out', async () => {
  const read = jest.fn();
  jest.mocked(shareAsync).mockImplementation(async (uri) => read(uri));
  await shareDocument(document('monday.json'), about);
  const [[uri]] = read.mock.calls;
  const folder = new Directory(uri.replace(/\/[^/]*$/, ''));
  const names = () => folder.list().map(({ name }) => name);
  expect(names()).toEqual(['monday.json']);

  await shareDocument(document('tuesday.json'), about);
  expect(names()).toEqual(['tuesday.json']);
  forgetSharedDocuments();
  expect(folder.exists).toBe(false);
});

test('a picker that was closed is no failure', async () => {
  const pick = jest.spyOn(Directory, 'pickDirectoryAsync');
  pick.mockRejectedValueOnce(new Error('The picker was Cancelled'));
  expect(await pickFolder()).toBeNull();
  pick.mockRejectedValueOnce(new Error('No storage'));
  await expect(pickFolder()).rejects.toThrow('No storage');
});
