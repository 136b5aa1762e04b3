import { useAuth } from '../core/session/authContext';
import { owesLegalAcceptance } from './consentExempt';

/**
 * The backend answers nothing personal until the member has done what it demands. Whoever reads such things reads them
 * anew when this changes.
 */
export function useIsOwing(): boolean {
  const { forcedAction, user } = useAuth();
  return forcedAction !== null || owesLegalAcceptance(user);
}
