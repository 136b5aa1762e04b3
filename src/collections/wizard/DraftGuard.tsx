import { NavigationContext, usePreventRemove } from 'expo-router/react-navigation';
import { use } from 'react';

const ONE_BACK: ReadonlySet<string> = new Set(['GO_BACK', 'POP']);

/**
 * Keeps a page whose draft would be lost with it. The header's arrow asks first; what clears the page away for other
 * reasons, as a change of the tab does, leaves it where it is.
 */
export function DraftGuard({ ask }: { ask: () => Promise<boolean> }) {
  const isOnStack = use(NavigationContext) !== undefined;
  return isOnStack && <StackDraftGuard ask={ask} />;
}

function StackDraftGuard({ ask }: { ask: () => Promise<boolean> }) {
  const screen = use(NavigationContext);
  usePreventRemove(true, async ({ data: { action } }) => {
    if (!screen?.isFocused() || !ONE_BACK.has(action.type)) return;
    if (await ask()) screen.dispatch(action);
  });
  return null;
}
