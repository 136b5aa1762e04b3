import { CARD_META } from './tables/metrics';

/** Short facts in one line; what isn't known leaves no gap. */
export function factLine(facts: readonly (string | number | false | null | undefined)[]): string {
  return facts.filter(Boolean).join(` ${CARD_META.separator} `);
}
