import { useAuth } from '../core/session/authContext';
import { owesLegalAcceptance } from './consentExempt';

/**
 * The backend answers nothing personal until the terms in force are accepted. Whoever reads such things reads them anew
 * when this changes.
 */
export function useOwesTerms(): boolean {
  return owesLegalAcceptance(useAuth().user);
}
