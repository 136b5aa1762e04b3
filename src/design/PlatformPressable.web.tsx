import { useImperativeHandle, useLayoutEffect, useRef, type Ref } from 'react';
import { Pressable, type PressableProps, type View, type ViewStyle } from 'react-native';

const FADE: ViewStyle & Record<`transition${string}`, string> = {
  transitionProperty: 'box-shadow',
  transitionDuration: '200ms',
};

/** By itself, a browser's disabled control hands presses to what lies beneath it, or takes them where its parent takes none. */
const SOLID = { pointerEvents: null } as unknown as ViewStyle;

/**
 * A browser has no ripple: the pressed control lights up in the ripple's colour, over its fill and under its content.
 * And it only knows states that have an attribute of their own.
 */
export function PlatformPressable({
  ref,
  style,
  android_ripple: ripple,
  accessibilityState: state = {},
  disabled,
  ...passedOn
}: PressableProps & { ref?: Ref<View> }) {
  const element = useRef<View>(null);
  useImperativeHandle(ref, () => element.current as View, []);

  const isHeldBack = passedOn['aria-disabled'] ?? state.disabled ?? false;
  useLayoutEffect(() => {
    // The toolkit marks only what takes no press at all. Others may still say why they are held back.
    if (disabled || !(element.current instanceof HTMLElement)) return;
    if (isHeldBack) element.current.setAttribute('aria-disabled', 'true');
    else element.current.removeAttribute('aria-disabled');
  }, [disabled, isHeldBack]);

  const lit = ripple && {
    boxShadow: `inset 0 0 0 999px ${String(ripple.color)}`,
    ...(ripple.borderless && { borderRadius: 9999 }),
  };
  return (
    <Pressable
      ref={element}
      aria-busy={state.busy}
      aria-checked={state.checked}
      aria-expanded={state.expanded}
      aria-selected={state.selected}
      {...passedOn}
      disabled={disabled}
      style={(press) => [
        SOLID,
        ripple && FADE,
        typeof style === 'function' ? style(press) : style,
        press.pressed && lit,
      ]}
    />
  );
}
