import { attemptSettledBy } from '../../core/api/attemptKeys';
import { ApiError } from '../../core/errors';
import type { PasswordChange } from '../authApi';

/**
 * A change whose answer was lost may have arrived: then its old password is refused at the next try, and its new one is
 * taken for the current one.
 */
export function createPasswordChange() {
  let unanswered: string | null = null;
  return async (typed: PasswordChange, change: (body: PasswordChange) => Promise<unknown>): Promise<void> => {
    const what = JSON.stringify(typed);
    try {
      await change(typed);
    } catch (error) {
      if (!attemptSettledBy(error)) unanswered = what;
      const isRefused = error instanceof ApiError && error.status === 400;
      if (!isRefused || unanswered !== what) throw error;
      unanswered = null;
      const same = { ...typed, currentPassword: typed.newPassword };
      // Whatever is wrong now, the person is told what was wrong with what they sent.
      await change(same).catch(() => Promise.reject(error));
    }
  };
}
