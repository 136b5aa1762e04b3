import { backend } from '../app';
import { catalogue } from '../data/catalogue';
import { PICTURES, type Picture } from './drawings';
import { imageRecord } from './imageRecords';

const origin = 'http://localhost';

test('every picture that a record names is drawn, at the size that it names', async () => {
  const { titles, personByRef, episodeByRef } = catalogue();
  const films = titles.map(({ ref }) => ref);
  const wanted: [Picture, string[]][] = [
    ['poster', films],
    ['backdrop', films.slice(0, 80)],
    ['titled', films.slice(0, 80)],
    ['logo', films.slice(0, 80)],
    ['still', [...episodeByRef.keys()].slice(0, 40)],
    ['portrait', [...personByRef.keys()].slice(0, 40)],
  ];
  for (const [picture, each] of wanted) {
    for (const ref of each) {
      const [smallest] = imageRecord(picture, ref, origin).srcset ?? [];
      const answer = await backend.request(smallest?.url ?? '');
      const drawing = await answer.text();
      expect(drawing).toMatch(new RegExp(`^<svg width="${smallest?.width}" `));
      expect(drawing).not.toMatch(/NaN|undefined|Infinity/);
    }
  }
});

test('unknown pictures and widths are refused', async () => {
  const { url } = imageRecord('poster', 'mv_0000000000', origin);
  expect((await backend.request(url)).status).toBe(404);
  const [film] = catalogue().titles;
  const known = imageRecord('poster', film?.ref ?? '', origin).url;
  expect((await backend.request(known)).status).toBe(200);
  expect((await backend.request(known.replace(`/${PICTURES.poster.width}/`, '/123/'))).status).toBe(404);
});
