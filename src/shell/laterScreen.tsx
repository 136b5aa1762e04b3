import { createElement, useState, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { useScreenRole } from '../chrome/screen/screenRoles';
import { ScreenRoute } from '../chrome/screen/ScreenRoute';
import { afterStart, idleMoment } from '../core/calm';
import { logger } from '../core/logger';
import { useRead } from '../core/state/useRead';
import { AsyncBoundary } from '../design/AsyncBoundary';
import { ListGhost } from '../design/ghosts';
import { fetchScreens, screensHere, type Area, type Screens } from './screens/areas';

/** Where a person probably goes first from home. */
const LIKELY_NEXT: readonly Area[] = ['titles', 'explore'];

const FETCH_FAILED = { namespace: 'LaterScreens', message: 'the script of the later screens did not come' };

/** A screen that the first one doesn't need. Whoever opens it before its script has come sees its ghost. */
export function laterScreen<A extends Area, Props extends object>(
  area: A,
  pick: (screens: Screens[A]) => ComponentType<Props>,
  Ghost?: ComponentType<Props>,
): ComponentType<Props> {
  function Awaited(props: Props) {
    const read = useRead(area, () => fetchScreens(area), { warning: FETCH_FAILED });
    if (read.phase === 'ready') return createElement(pick(read.value), props);
    if (read.phase === 'loading' && Ghost) return <Ghost {...props} />;
    return <PlainGhost failed={read.phase === 'error'} retry={read.retry} />;
  }

  return function LaterScreen(props) {
    // Asked once: what is open must not start anew because the script has come.
    const [screens] = useState(() => screensHere(area));
    return screens ? createElement(pick(screens), props) : <Awaited {...props} />;
  };
}

/** Lets the modules of the likely screens run before the first press, each in a moment in which nothing else happens. */
export async function runLaterScreensAhead(): Promise<void> {
  await afterStart();
  try {
    for (const area of LIKELY_NEXT) {
      const screens = await fetchScreens(area);
      for (const name of Object.keys(screens)) {
        await idleMoment();
        Reflect.get(screens, name);
      }
    }
  } catch (error) {
    logger.warn(FETCH_FAILED.namespace, FETCH_FAILED.message, error);
  }
}

function PlainGhost({ failed, retry }: { failed: boolean; retry: () => void }) {
  // Below the header of a pushed screen there is room to keep; a tab's own page may have no bar at all.
  const isPushed = useScreenRole() === 'pushed';
  return (
    <ScreenRoute
      brandBar={isPushed}
      render={({ locale, topInset }) => (
        <View style={[styles.page, { paddingTop: topInset }]}>
          <AsyncBoundary
            fill
            locale={locale}
            phase={failed ? 'error' : 'loading'}
            onRetry={retry}
            loading={<ListGhost inset />}
          />
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
