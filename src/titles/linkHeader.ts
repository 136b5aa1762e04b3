/** What a record's `Link` header says: its web address, its other languages and its kin. Targets stay as written. */
export type CatalogLinkSet = {
  /**
   * The first canonical link in the header, or null.
   */
  canonical: string | null;
  xDefault: string | null;
  /** By lower-cased language tag. */
  alternates: Record<string, string>;
  related: string[];
};

/**
 * `rel` and `hreflang` are lower-cased, `href` only trimmed. A link with two relations gives two
 * entries with the same `href`.
 */
export type LinkEntry = { href: string; rel: string; hreflang: string | null };

/** Splits where neither a quoted text nor an address in angle brackets is open. */
function splitOutsideQuotes(text: string, separator: ',' | ';'): string[] {
  const pieces: string[] = [];
  let start = 0;
  let quoted = false;
  let inAddress = false;
  for (let i = 0; i < text.length; i += 1) {
    const char = text[i];
    if (quoted) {
      // Steps over the escaped character, so that \" inside a quoted text doesn't end it.
      if (char === '\\') i += 1;
      else if (char === '"') quoted = false;
    } else if (char === '"') quoted = true;
    else if (char === '<') inAddress = true;
    else if (char === '>') inAddress = false;
    else if (char === separator && !inAddress) {
      pieces.push(text.slice(start, i));
      start = i + 1;
    }
  }
  // The last piece has no separator after it. Blank pieces are dropped, so an empty text gives an
  // empty list.
  pieces.push(text.slice(start));
  return pieces.map((piece) => piece.trim()).filter((piece) => piece !== '');
}

function unquoted(value: string): string {
  // The length check matters for a lone quote mark, which both starts and ends with one.
  const isQuoted = value.length >= 2 && value.startsWith('"') && value.endsWith('"');
  return isQuoted ? value.slice(1, -1).replace(/\\(.)/gs, '$1') : value;
}

function parametersOf(text: string): Map<string, string> {
  const parameters = new Map<string, string>();
  for (const piece of splitOutsideQuotes(text, ';')) {
    const equals = piece.indexOf('=');
    // A parameter without "=" carries no value and is skipped. Only the first "=" divides, so a
    // value may contain more of them.
    if (equals < 0) continue;
    const name = piece.slice(0, equals).trim().toLowerCase();
    // The first of several parameters with the same name counts.
    if (!parameters.has(name)) parameters.set(name, unquoted(piece.slice(equals + 1).trim()));
  }
  return parameters;
}

/** One entry for each relation of each link, in the header's order. */
export function parseLinkHeader(header: string | null | undefined): LinkEntry[] {
  return splitOutsideQuotes(header ?? '', ',').flatMap((link) => {
    const open = link.indexOf('<');
    const close = link.indexOf('>', open);
    const href = link.slice(open + 1, close).trim();
    // "<half" has no closing bracket and "<>" no address; neither yields an entry.
    if (open < 0 || close < 0 || href === '') return [];
    const parameters = parametersOf(link.slice(close + 1));
    const hreflang = parameters.get('hreflang')?.toLowerCase() ?? null;
    // `rel` may name several relations: "related prefetch" gives two entries. Without a `rel` the
    // list is empty and the link vanishes.
    const relations = (parameters.get('rel') ?? '').toLowerCase().split(/\s+/).filter(Boolean);
    return relations.map((rel) => ({ href, rel, hreflang }));
  });
}

export function parseCatalogLinkSet(header: string | null | undefined): CatalogLinkSet {
  const links = parseLinkHeader(header);
  // An alternate without a language, such as a feed, can't be filed under a tag and is left out.
  const languages = links.filter(({ rel, hreflang }) => rel === 'alternate' && hreflang !== null);
  const alternates = new Map<string, string>();
  for (const { href, hreflang } of languages) {
    // 'x-default' is no language and has its own field. For a repeated tag the first address
    // stays.
    if (hreflang && hreflang !== 'x-default' && !alternates.has(hreflang)) alternates.set(hreflang, href);
  }
  return {
    canonical: links.find(({ rel }) => rel === 'canonical')?.href ?? null,
    xDefault: languages.find(({ hreflang }) => hreflang === 'x-default')?.href ?? null,
    alternates: Object.fromEntries(alternates),
    related: links.filter(({ rel }) => rel === 'related').map(({ href }) => href),
  };
}
