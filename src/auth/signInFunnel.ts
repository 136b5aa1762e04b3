import { breadcrumb } from '../core/logger';

const FUNNEL = 'auth.funnel';

/** The steps of a sign-in, so that a later report tells how far the person had come. */
export function funnelCodeSent(method: string, channel: string, resend: boolean, newCode: boolean): void {
  breadcrumb(FUNNEL, 'code sent', { method, channel, resend: Number(resend), newCode: Number(newCode) });
}

export function funnelResumedOnCodeStep(method: string): void {
  breadcrumb(FUNNEL, 'resumed on code step', { method });
}

export function funnelVerifyResult(
  method: string,
  proof: string,
  outcome: string,
  failure?: { status: number; errorCode: string | null },
): void {
  const { status, errorCode } = failure ?? {};
  const why = { ...(status !== undefined && { status }), ...(errorCode && { errorCode }) };
  breadcrumb(FUNNEL, 'verify result', { method, proof, outcome, ...why });
}
