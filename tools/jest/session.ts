import { memberFor, startSession, type Member } from '../../backend/members';
import { API_ORIGIN, harvestAfterAuth, SESSION_COOKIE_NAME } from '../../src/core/session/sessionCookie';
import { keepAnswerCookies } from '../../src/device/answerCookies';

/** The device holds this session, as after a sign-in. */
export async function holdSession(value: string): Promise<void> {
  keepAnswerCookies(API_ORIGIN, `${SESSION_COOKIE_NAME}=${value}`);
  await harvestAfterAuth();
}

/** A member of the stand-in backend, signed in on this device. Change the record to set what the backend answers. */
export async function signIn(email = 'member@lumora.example'): Promise<Member> {
  const { member } = memberFor(email);
  await holdSession(startSession(member));
  return member;
}
