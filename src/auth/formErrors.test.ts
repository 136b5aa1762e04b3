import { ApiError, NetworkError, type ApiErrorBody } from '../core/errors';
import { t } from '../i18n/translate';
import { handleApiCatchError, route2FAError, routeEmailRequestError, routeVerifyError } from './formErrors';

const terms = { status: 403, metadata: { errorCode: 'consent.acceptance.required' } };
const suspended = { status: 403, message: 'Out', metadata: { errorCode: 'ACCOUNT_SUSPENDED' } };
const coded = (errorCode: string) => ({ status: 400, message: 'No', metadata: { errorCode } });
const field = (name: string) => ({ field: name, message: `${name}!` });

/** What a router did, as `handler argument`, in order. */
function recorder() {
  const effects: string[] = [];
  const note = (name: string) => (value: string | number) => void effects.push(`${name} ${value}`);
  return { effects, note };
}

test.each<[string, unknown, string[]]>([
  ['too fast', new ApiError({ status: 429, message: 'Wait' }), ['wait 60', 'message Wait']],
  ['a silent 401', new ApiError({ status: 401, message: 'Sign in' }), ['message Sign in']],
  ['a block, which the app shows by itself', new ApiError({ ...coded('IP_BLOCKED'), status: 403 }), []],
  ['a suspension', new ApiError(suspended), ['message Out', 'go /de/auth/account-suspended']],
  ['a demand', new ApiError(terms), ['go /de/auth/accept-terms?required=true']],
  ['no connection', new NetworkError(), [`message ${t('de', 'errors.network')}`]],
])('a form after %s', (_, error, expected) => {
  const { effects, note } = recorder();
  handleApiCatchError(error, 'de', note('message'), note('wait'), note('go'));
  expect(effects).toEqual(expected);
});

test('a demand that the form cannot lead to is shown', () => {
  const { effects, note } = recorder();
  handleApiCatchError(new ApiError({ ...terms, message: 'Accept' }), 'de', note('message'), note('wait'));
  expect(effects).toEqual(['message Accept']);
});

test.each<[string, ApiErrorBody, string, string, string]>([
  ['too fast', { status: 429, message: 'Wait' }, 'expired Wait', 'expired Wait', 'wait 60,form Wait'],
  ['a dead token', coded('TOKEN_INVALID'), 'code No', 'expired No', 'form No'],
  ['an old token', coded('TOKEN_EXPIRED'), 'expired No', 'expired No', 'form No'],
  [
    'a suspension',
    suspended,
    'form Out,go /en/auth/account-suspended',
    'form Out',
    'form Out,go /en/auth/account-suspended',
  ],
  [
    'fields',
    { status: 400, message: 'No', errors: [field('phone'), field('identifier'), field('code')] },
    'code code!',
    'form No',
    'field identifier!',
  ],
])('the steps of a sign-in after %s', (_, body, verify, secondFactor, request) => {
  const outcomes = [routeVerifyError, route2FAError, routeEmailRequestError].map((route) => {
    const { effects, note } = recorder();
    const handlers = {
      onChallengeExpired: note('expired'),
      navigate: note('go'),
      setFormError: note('form'),
      setCodeError: note('code'),
      setEmailError: note('field'),
      setRateLimited: note('wait'),
    };
    route(new ApiError(body), handlers, 'en');
    return effects.join();
  });
  expect(outcomes).toEqual([verify, secondFactor, request]);
});
