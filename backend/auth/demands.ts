/** What a member can be made to do before the backend serves them again, by the code that tells the app. */
export const DEMANDS = {
  password: 'auth.password.change.required',
  email: 'auth.email.verification.required',
  terms: 'consent.acceptance.required',
  deletion: 'account.pending.deletion',
} as const;

export type Demand = (typeof DEMANDS)[keyof typeof DEMANDS];
