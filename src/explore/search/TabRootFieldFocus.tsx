/*
 * Moves the cursor into a search field in step with the navigation, and draws nothing. Screen
 * focus, screen blur and tab presses arrive as events; the first and last ask the landing to focus
 * the field once it is laid out, and blur withdraws that request.
 */
import { useNavigation } from 'expo-router';
import type { BottomTabNavigationProp } from 'expo-router/js-tabs';
import type { ParamListBase } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent, useRef, type RefObject } from 'react';
import { Keyboard, type TextInput } from 'react-native';

import type { FieldLanding } from '../../chrome/screen/arrivalFocus';
import { useInTabStack } from '../../chrome/screen/screenRoles';
import { focusSheetField } from '../../design/textInput';

type TabRootFieldFocusProps = {
  field: RefObject<TextInput | null>;
  /**
   * Looked at on arrival only; a tab press focuses a filled field as well.
   */
  empty: boolean;
  landing: FieldLanding;
};

/**
 * Puts the cursor into the field of a tab's first screen: on arrival when there is nothing to read yet, and whenever
 * the tab is pressed again.
 */
export function TabRootFieldFocus(props: TabRootFieldFocusProps) {
  // A component of its own, so that its hooks and listeners exist only inside a tab stack.
  return useInTabStack() ? <FocusInTab {...props} /> : null;
}

function FocusInTab({ field, empty, landing }: TabRootFieldFocusProps) {
  const screen = useNavigation();
  // Withdraws the latest pending focus request; does nothing until there is one.
  const cancel = useRef(() => {});

  const focusField = () => {
    // Drops the earlier request, so at most one is pending.
    cancel.current();
    cancel.current = landing.whenLaidOut(() => focusSheetField(field.current));
  };
  // An effect event sees the current value of empty without making the effect subscribe again at
  // each letter.
  const arrived = useEffectEvent(() => {
    if (empty) focusField();
  });
  const tabPressed = useEffectEvent(() => {
    // The tab can be pressed while another screen is in front, and the keyboard must not open
    // then.
    if (screen.isFocused()) focusField();
  });

  useEffect(() => {
    // The screen may already have focus before the listener below is attached.
    if (screen.isFocused()) arrived();
    const tabs = screen.getParent<BottomTabNavigationProp<ParamListBase> | undefined>();
    const stops = [
      screen.addListener('focus', () => arrived()),
      screen.addListener('blur', () => {
        // Cancelled before the keyboard closes, or a late layout could open it again on a screen
        // left behind.
        cancel.current();
        Keyboard.dismiss();
      }),
      tabs?.addListener('tabPress', () => tabPressed()),
    ];
    // Outside a tab navigator the parent is undefined and so is its entry in stops, hence the
    // optional call.
    return () => {
      cancel.current();
      stops.forEach((stop) => stop?.());
    };
  }, [screen]);
  return null;
}
