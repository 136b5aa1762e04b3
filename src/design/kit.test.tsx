import { fireEvent, render, screen } from '@testing-library/react-native';
import { isLoaded, loadAsync } from 'expo-font';
import { StyleSheet, Text } from 'react-native';

import type { AppId } from '../core/app/appId';
import * as reloadGuard from '../core/app/reloadGuard';
import { asyncStore } from '../device/asyncStore';
import * as haptics from '../device/haptics';
import * as layoutDirection from '../i18n/layoutDirection';
import { ArrowBackIcon, ChevronDownIcon, ICON_FONTS, PlayIcon } from './icons';
import { Pressable } from './Pressable';
import { withAlpha } from './sharedStyles';
import { BrandPalette } from './theme/palettes';
import { ThemeProvider, type ThemePreference, useTheme } from './theme/ThemeProvider';

jest.mock('expo-font', () => ({ isLoaded: jest.fn(), isLoading: jest.fn(() => true), loadAsync: jest.fn() }));

function Theme({ pick }: { pick?: ThemePreference }) {
  const { mode, setPreference } = useTheme();
  return <Text onPress={() => pick && setPreference(pick)}>{mode}</Text>;
}

function renderTheme(app: AppId, pick?: ThemePreference) {
  return render(
    <ThemeProvider app={app}>
      <Theme pick={pick} />
    </ThemeProvider>,
  );
}

describe('theme', () => {
  test('this app stays dark whatever is stored or chosen, and stores nothing', async () => {
    await asyncStore.removeItem('tavorin.theme');
    renderTheme('lumora', 'light');
    fireEvent.press(screen.getByText('dark'));
    await screen.findByText('dark');
    expect(await asyncStore.getItem('tavorin.theme')).toBeNull();
  });

  test('a choice wins over the stored one that arrives after it', async () => {
    await asyncStore.setItem('tavorin.theme', 'light');
    renderTheme('tavorina', 'dark');
    fireEvent.press(screen.getByText('light'));
    await asyncStore.getItem('tavorin.theme');
    await screen.findByText('dark');
    expect(await asyncStore.getItem('tavorin.theme')).toBe('dark');
  });

  test('a stored choice comes back', async () => {
    await asyncStore.setItem('tavorin.theme', 'dark');
    renderTheme('tavorina');
    await screen.findByText('dark');
  });
});

test('a press is noted, then felt, then handled', () => {
  const order: string[] = [];
  jest.spyOn(reloadGuard, 'noteAppPress').mockImplementation(() => void order.push('note'));
  jest.spyOn(haptics, 'haptic').mockImplementation((kind) => void order.push(kind));
  render(
    <Pressable haptic="warning" onPress={() => order.push('press')} onLongPress={() => order.push('long')}>
      <Text>Delete</Text>
    </Pressable>,
  );
  fireEvent.press(screen.getByText('Delete'));
  fireEvent(screen.getByText('Delete'), 'longPress');
  expect(order).toEqual(['note', 'warning', 'press', 'note', 'longPress', 'long']);
});

test.each([
  ['#3b82f6', 0.1, 'rgba(59, 130, 246, 0.1)'],
  ['#FFFFFF', 0, 'rgba(255, 255, 255, 0)'],
  ['#ffffff1f', 0.5, '#ffffff1f'],
  ['#fff', 0.5, '#fff'],
  ['#3b82f6', 1.5, '#3b82f6'],
  ['#3b82f6', NaN, '#3b82f6'],
])('%s at %d is %s', (color, alpha, expected) => expect(withAlpha(color, alpha)).toBe(expected));

test('the light palettes tint ratings in colours that can be read', () => {
  for (const { light } of Object.values(BrandPalette)) {
    expect([light.ratingGold, light.ratingGreen]).toEqual([light.warning, light.success]);
  }
});

describe('icons', () => {
  const flipOf = (name: string) => {
    const style = StyleSheet.flatten(screen.getByText(name, { includeHiddenElements: true }).props.style);
    return style.transform;
  };

  test('point the other way where one reads from right to left, if they point at all', () => {
    jest.spyOn(layoutDirection, 'isLayoutRTL').mockReturnValue(true);
    render(
      <>
        <ArrowBackIcon />
        <ChevronDownIcon />
      </>,
    );
    expect(flipOf('\ue5c4')).toEqual([{ scaleX: -1 }]);
    expect(flipOf('\ue5cf')).toBeUndefined();
  });

  test('appear once the font that is on its way has come', async () => {
    let arrive = () => {};
    jest.mocked(isLoaded).mockReturnValue(false);
    jest.mocked(loadAsync).mockReturnValue(new Promise((resolve) => (arrive = resolve)));
    render(<PlayIcon />);
    const glyph = () => screen.queryByText(/./u, { includeHiddenElements: true });
    expect(glyph()).toBeNull();

    jest.mocked(isLoaded).mockImplementation((face) => face in ICON_FONTS);
    arrive();
    expect(await screen.findByText(/./u, { includeHiddenElements: true })).toBeOnTheScreen();
  });
});
