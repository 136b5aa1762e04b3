import { createStore } from '../../../core/state/store';

/** New backup codes, and how they are introduced. */
export type IssuedCodes = {
  kind: 'codes';
  codes: readonly string[];
  titleKey: string;
  descriptionKey: string;
};

/**
 * Codes that were issued and that nobody has saved yet, by the id of their owner: they find them wherever they are by
 * then, and nobody else does. They lie in memory alone.
 */
export const unsavedCodes = createStore<Readonly<Record<string, IssuedCodes | null>>>({});
