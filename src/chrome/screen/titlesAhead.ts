/** What pressed cards call the pages that they lead to, by the reference in the page's address. Newest last. */
export const titlesAhead = new Map<string, string>();
