/*
 * Draws a tree of actions as a Compose drop-down menu whose trigger is the children. The outer
 * menu's open state comes from `useMenuState`, while each nested menu keeps its own. Entries
 * render themselves recursively, and a close function is handed down with them, so that a choice
 * deep inside reports its id and then closes each menu on the way out.
 */
import {
  DropdownMenu,
  DropdownMenuItem,
  HorizontalDivider,
  Host,
  Icon,
  RNHostView,
  Text,
  useMaterialColors,
} from '@expo/ui/jetpack-compose';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { actionId, useMenuState, type MenuAction, type MenuViewProps } from './menuActions';

const ICON_SIZE = 24;

/** The platform's drop-down menu. */
export function MenuView(props: MenuViewProps) {
  const { actions, colorScheme, onPressAction, shouldOpenOnLongPress, style, children, testID } = props;
  const { expanded, open, close } = useMenuState(props);

  return (
    <View style={style} testID={testID}>
      <Host matchContents colorScheme={colorScheme}>
        <DropdownMenu expanded={expanded} onDismissRequest={close}>
          <DropdownMenu.Trigger>
            <RNHostView matchContents>
              {/* What the children say of themselves is enough: a second button around them would be read twice. */}
              <Pressable
                onPress={shouldOpenOnLongPress ? undefined : open}
                onLongPress={shouldOpenOnLongPress ? open : undefined}
                android_disableSound
                focusable={false}
                accessible={false}
              >
                {children}
              </Pressable>
            </RNHostView>
          </DropdownMenu.Trigger>
          <DropdownMenu.Items>
            {actions.map((action) => (
              <MenuActionItem
                key={actionId(action)}
                action={action}
                onPressAction={onPressAction}
                closeMenu={close}
              />
            ))}
          </DropdownMenu.Items>
        </DropdownMenu>
      </Host>
    </View>
  );
}

type ItemProps = {
  action: MenuAction;
  onPressAction: MenuViewProps['onPressAction'];
  /**
   * Closes the menu the entry stands in, together with those around it.
   */
  closeMenu: () => void;
};

export function MenuActionItem({ action, onPressAction, closeMenu }: ItemProps) {
  const [expanded, setExpanded] = useState(false);
  const { attributes = {}, subactions = [], displayInline, state } = action;
  // Comes after `useState`, because hooks must run on every render, also when an action turns
  // hidden later.
  if (attributes.hidden) return null;

  // Draws the children with whichever close function suits them: the surrounding one for an inline
  // group, a longer one for a nested menu.
  const group = (closeGroup: () => void) =>
    subactions.map((each) => (
      <MenuActionItem
        key={actionId(each)}
        action={each}
        onPressAction={onPressAction}
        closeMenu={closeGroup}
      />
    ));

  // An empty `subactions` list counts as none, so such an entry is a plain choice and not a menu
  // without content.
  if (subactions.length === 0) {
    const choose = () => {
      onPressAction?.({ nativeEvent: { event: actionId(action) } });
      closeMenu();
    };
    return <ItemFace action={action} checked={state === 'on'} onClick={choose} />;
  }
  // An inline group has no menu of its own. Its entries stand between two dividers in the
  // surrounding menu, and the title of the group isn't drawn.
  if (displayInline) {
    return (
      <>
        <HorizontalDivider />
        {group(closeMenu)}
        <HorizontalDivider />
      </>
    );
  }
  return (
    <DropdownMenu expanded={expanded} onDismissRequest={() => setExpanded(false)}>
      <DropdownMenu.Trigger>
        <ItemFace action={action} onClick={() => setExpanded(true)} />
      </DropdownMenu.Trigger>
      <DropdownMenu.Items>
        {group(() => {
          // The nested menu keeps its own state, so closing just the outer one would leave it
          // expanded for the next opening. For 'Year' inside 'Sort by', this closes 'Sort by'
          // first and then the menu around it.
          setExpanded(false);
          closeMenu();
        })}
      </DropdownMenu.Items>
    </DropdownMenu>
  );
}

/**
 * The look shared by plain choices and the triggers of nested menus. An image given as a string
 * isn't drawn, since the icon here takes a source object.
 */
function ItemFace({
  action: { title, image, imageColor, titleColor, attributes },
  checked = false,
  onClick,
}: {
  action: MenuAction;
  checked?: boolean;
  onClick: () => void;
}) {
  const { error } = useMaterialColors();
  const danger = attributes?.destructive ? error : undefined;
  // An own title colour wins over the error colour for the text, while the icon of a destructive
  // entry keeps the error colour. The same colours are given for the disabled state, so a disabled
  // entry with a colour doesn't turn grey. With neither colour the platform's defaults apply.
  const textColor = titleColor ?? danger;
  return (
    <DropdownMenuItem
      enabled={!attributes?.disabled}
      elementColors={
        textColor
          ? {
              textColor,
              disabledTextColor: textColor,
              leadingIconColor: danger,
              disabledLeadingIconColor: danger,
            }
          : undefined
      }
      onClick={onClick}
    >
      <DropdownMenuItem.Text>
        <Text>{title}</Text>
      </DropdownMenuItem.Text>
      {image && typeof image !== 'string' ? (
        <DropdownMenuItem.LeadingIcon>
          <Icon source={image} size={ICON_SIZE} tint={imageColor} />
        </DropdownMenuItem.LeadingIcon>
      ) : null}
      {checked && (
        <DropdownMenuItem.TrailingIcon>
          <Text>✓</Text>
        </DropdownMenuItem.TrailingIcon>
      )}
    </DropdownMenuItem>
  );
}
