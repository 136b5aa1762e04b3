import { NavigationContext, usePreventRemove } from 'expo-router/react-navigation';
import { use, type RefObject } from 'react';

type Guard = {
  ask: () => Promise<boolean>;
  /** Set by a press that gives the draft up by itself, as "Cancel" does: nobody is asked then. */
  isGivenUp?: RefObject<boolean>;
};

/**
 * Keeps a page whose draft would be lost with it. Whoever leaves it is asked first; whoever opens another tab finds it
 * there on return, as it was.
 */
export function DraftGuard(guard: Guard) {
  const isOnStack = use(NavigationContext) !== undefined;
  return isOnStack && <StackDraftGuard {...guard} />;
}

function StackDraftGuard({ ask, isGivenUp }: Guard) {
  const screen = use(NavigationContext);
  usePreventRemove(true, async ({ data: { action } }) => {
    // A tab that was left clears its pages away by itself.
    if (action.type === 'POP_TO_TOP' && screen?.getParent()?.isFocused() === false) return;
    if (isGivenUp?.current || (await ask())) screen?.dispatch(action);
  });
  return null;
}
