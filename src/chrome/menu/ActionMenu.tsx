/*
 * Turns a plain list of items into the actions a `MenuView` understands and passes the id of the
 * pressed one to `onSelect`. It holds no state of its own: what is selected comes in with the
 * items, and the colour scheme follows the theme.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import type { MenuAction } from './menuActions';
import { MenuView } from './MenuView';

export type ActionMenuItem = {
  id: string;
  title: string;
  /** Given for choices only: what is chosen now. */
  selected?: boolean;
  destructive?: boolean;
  disabled?: boolean;
};

/** A drop-down menu of plain actions; its children are the trigger. */
export function ActionMenu({
  items,
  onSelect,
  children,
  style,
  testID,
}: {
  items: readonly ActionMenuItem[];
  onSelect: (id: string) => void;
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}) {
  const { mode } = useTheme();
  return (
    <MenuView
      actions={items.map(menuAction)}
      colorScheme={mode}
      onPressAction={({ nativeEvent }) => onSelect(nativeEvent.event)}
      style={style}
      testID={testID}
    >
      {children}
    </MenuView>
  );
}

/**
 * `selected` has three cases: left out gives no state at all, true gives 'on' and false gives
 * 'off'. Both attributes become real booleans, so a missing flag means false.
 */
function menuAction({ id, title, selected, destructive, disabled }: ActionMenuItem): MenuAction {
  return {
    id,
    title,
    state: selected === undefined ? undefined : selected ? 'on' : 'off',
    attributes: { destructive: destructive === true, disabled: disabled === true },
  };
}
