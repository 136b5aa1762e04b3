import type { Context, ReactNode } from 'react';
import { ScrollView, VirtualizedList } from 'react-native';

/** The toolkit tells lists of the list around them through contexts that it keeps to itself. */
const ENCLOSING_LISTS = [
  Reflect.get(ScrollView, 'Context'),
  Reflect.get(VirtualizedList, 'contextType'),
].filter(isContext);

/** A sheet's lists scroll on their own, whatever list the screen behind it has. */
export function SheetScrollContextReset({ children }: { children: ReactNode }) {
  return ENCLOSING_LISTS.reduce(
    (content, Enclosing) => <Enclosing value={null}>{content}</Enclosing>,
    children,
  );
}

function isContext(value: unknown): value is Context<unknown> {
  return typeof value === 'object' && value !== null && 'Provider' in value;
}
