export type LegalBlock =
  { kind: 'paragraph' | 'subheading'; text: string } | { kind: 'list'; items: string[] };

export type LegalSection = { heading: string; blocks: LegalBlock[] };

export type LegalBody = { preamble: LegalBlock[]; sections: LegalSection[] };

const MARKS = [
  ['### ', 'subheading'],
  ['## ', 'section'],
  ['- ', 'item'],
] as const;

/** A document's text as what it says it is: see the lines that `LegalText` knows. */
export function parseLegalBody(body: string): LegalBody {
  const preamble: LegalBlock[] = [];
  const sections: LegalSection[] = [];
  let blocks = preamble;
  /** The paragraph or list that the next line may go on with. */
  let open: LegalBlock | null = null;

  for (const line of body.split('\n').map((each) => each.trimEnd())) {
    const [mark, kind] = MARKS.find(([start]) => line.startsWith(start)) ?? ['', 'paragraph'];
    const text = mark ? line.slice(mark.length).trim() : line;

    if (line === '') {
      open = null;
    } else if (kind === 'section') {
      open = null;
      blocks = [];
      sections.push({ heading: text, blocks });
    } else if (kind === 'item' && open?.kind === 'list') {
      open.items.push(text);
    } else if (kind === 'paragraph' && open?.kind === 'paragraph') {
      open.text += ` ${text}`;
    } else {
      open = kind === 'item' ? { kind: 'list', items: [text] } : { kind, text };
      blocks.push(open);
    }
  }
  return { preamble, sections };
}
