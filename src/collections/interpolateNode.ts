import type { ReactNode } from 'react';

/** Puts a node, mostly a link, in the place of a value inside a translated sentence. */
export function interpolateNode(text: string, token: string, node: ReactNode): ReactNode[] {
  const at = text.indexOf(token);
  return at < 0 ? [text, ' ', node] : [text.slice(0, at), node, text.slice(at + token.length)];
}
