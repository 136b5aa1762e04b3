/** An article's Markdown as plain paragraphs, whose lines are kept. */
export function faqPlainParagraphs(markdown: string): string[] {
  // Code and addresses keep their underscores, stars and hashes: a marker stands for them until the marks are gone.
  const kept: string[] = [];
  const keep = (piece: string) => `\0${kept.push(piece) - 1}\0`;

  return markdown
    .replace(/\r\n?/g, '\n')
    .replace(/```[^]*?```/g, (block) => keep(block.replace(/```\w*\n?/g, '')))
    .replace(/`([^`]+)`/g, (_, code: string) => keep(code))
    .replace(/!\[([^\]]*)\]\([^)]*\)/g, '$1')
    .replace(/\[([^\]]+)\]\(([^)\s]+)[^)]*\)/g, (_, text: string, url: string) => `${text} (${keep(url)})`)
    .replace(/^#{1,6}[ \t]+/gm, '')
    .replace(/^[ \t]*[-*+][ \t]+/gm, '• ')
    .replace(/\*\*(\S|\S.*?\S)\*\*/g, '$1')
    .replace(/(^|\W)__(\S|\S.*?\S)__(?!\w)/g, '$1$2')
    .replace(/\*(\S|\S.*?\S)\*/g, '$1')
    .replace(/(^|\W)_(\S|\S.*?\S)_(?!\w)/g, '$1$2')
    .replace(/^>[ \t]?/gm, '')
    .replace(/\0(\d+)\0/g, (_, index: string) => kept[Number(index)] ?? '')
    .split(/\n{2,}/)
    .map((paragraph) => paragraph.trim())
    .filter((paragraph) => paragraph !== '');
}
