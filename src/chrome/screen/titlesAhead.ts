import { keptOfPerson } from '../../core/session/sessionReset';

/** What pressed cards call the pages that they lead to, by the reference in the page's address. Newest last. */
export const titlesAhead = keptOfPerson(() => new Map<string, string>());
