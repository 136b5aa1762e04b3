import { readAnswerCookie } from './answerCookies';
import { sendOverWire } from './transport';

test.each([
  ['of a sign-in is caught', true, 'a.b-c'],
  ['of any other answer is left alone', false, null],
])('the session cookie %s', async (_, capturesCookies, caught) => {
  const setCookie = 'lang=de; Expires=Thu, 01 Jan 2099 00:00:00 GMT, S=a.b-c; Path=/; HttpOnly';
  const origin = `https://${capturesCookies}.example`;
  jest
    .spyOn(globalThis, 'fetch')
    .mockResolvedValue(new Response(null, { headers: { 'set-cookie': setCookie } }));
  const { signal } = new AbortController();
  await sendOverWire({ url: `${origin}/x`, method: 'POST', headers: {}, signal, capturesCookies });
  expect(readAnswerCookie(origin, 'S')).toBe(caught);
  expect(jest.mocked(fetch).mock.lastCall?.[1]?.redirect).toBe('error');
});
