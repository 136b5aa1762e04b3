import { Dimensions, StyleSheet, Text, TextInput, type ScaledSize, type TextProps } from 'react-native';

import { phone } from './phone/phone';

type Render = (props: TextProps, ref: unknown) => unknown;

/** A browser has no text size of the system's, so the simulated phone's is applied to each text as it is drawn. */
const { textScale } = phone.get();
if (textScale !== 1) {
  tellScale({ window: Dimensions.get('window'), screen: Dimensions.get('screen') });
  Dimensions.addEventListener('change', tellScale);
  for (const component of [Text, TextInput]) {
    const render: Render = Reflect.get(component, 'render');
    Reflect.set(component, 'render', (props: TextProps, ref: unknown) => render(scaled(props), ref));
  }
}

function tellScale(sizes: Record<'window' | 'screen', ScaledSize>): void {
  sizes.window.fontScale = textScale;
  sizes.screen.fontScale = textScale;
}

function scaled(props: TextProps): TextProps {
  const { allowFontScaling = true, maxFontSizeMultiplier } = props;
  const style = StyleSheet.flatten(props.style);
  if (!allowFontScaling || !style?.fontSize) return props;
  const scale = maxFontSizeMultiplier ? Math.min(textScale, maxFontSizeMultiplier) : textScale;
  const { fontSize, lineHeight } = style;
  return {
    ...props,
    style: { ...style, fontSize: fontSize * scale, ...(lineHeight && { lineHeight: lineHeight * scale }) },
  };
}
