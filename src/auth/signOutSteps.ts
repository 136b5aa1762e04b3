import { logger } from '../core/logger';

type Step = () => Promise<void>;

const steps = new Set<Step>();

/** What must reach the backend while the session still works. Answers the step's removal. */
export function addSignOutStep(step: Step): () => void {
  steps.add(step);
  return () => void steps.delete(step);
}

/** One after another, in the order in which they were added. A step that fails keeps nobody signed in. */
export async function runSignOutSteps(): Promise<void> {
  for (const step of [...steps]) {
    try {
      await step();
    } catch (error) {
      logger.warn('auth', 'a sign-out step failed', error);
    }
  }
}
