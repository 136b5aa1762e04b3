import { StatusBar } from 'expo-status-bar';
import { useEffect, useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { readAppDistribution } from '../../core/app/distribution';
import {
  isUpdateStorageDurable,
  NO_UPDATE_RULE,
  UpdateGateContext,
  type ForceUpdateRule,
  type UpdateGateState,
} from '../../core/app/updateState';
import { FORCE_CHECK_MS } from '../../core/app/updateTimings';
import { useTheme } from '../../design/theme/ThemeProvider';
import { currentAppState } from '../../device/appState';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { startForceUpdateCycle } from './forceUpdateCycle';
import { forceUpdateHostsForBuild } from './forceUpdateHosts';
import {
  effectiveMode,
  fetchForceUpdate,
  forceUpdateFallbackUrl,
  pruneCachedForceUpdate,
  readCachedForceUpdate,
  readInstallIdentity,
  writeCachedForceUpdate,
  type CachedForceUpdate,
  type ForceUpdateCheckResult,
  type InstallIdentity,
} from './forceUpdateRule';
import { ForceUpdateScreen } from './ForceUpdateScreen';
import { hasSoftForce, SoftForceOverlay } from './SoftForceOverlay';

/** After the deadline a check is due; the extra second keeps it from falling just before. */
const DEADLINE_SLACK_MS = 1_000;

type Known = {
  cached: CachedForceUpdate | null;
  durable: boolean;
  checked: boolean;
  /** The last check found no way to the server: nobody is locked out then. */
  unreachable: boolean;
  lastWarnAt: number | null;
  now: number;
};

function afterResult(known: Known, result: ForceUpdateCheckResult, identity: InstallIdentity): Known {
  const now = Date.now();
  const unreachable = result.kind === 'failed' && result.unreachable;
  if (result.kind !== 'answer') return { ...known, unreachable, checked: true, now };
  const { response } = result;
  return {
    ...known,
    cached: response.mode === 'none' ? null : { response, versionCode: identity.versionCode },
    lastWarnAt: response.mode === 'warn' ? now : null,
    unreachable,
    checked: true,
    now,
  };
}

/** Stands above the whole app: lets it through, warns, or asks for the update in its place. */
export function UpdateGate({ ready, children }: { ready: boolean; children?: ReactNode }) {
  const { app, colors, mode: themeMode } = useTheme();
  const locale = useAppLocale();
  const [identity] = useState(readInstallIdentity);
  const hosts = forceUpdateHostsForBuild(app, readAppDistribution());
  const [stored, setKnown] = useState<Known | null>(null);
  const [covering, setCovering] = useState(false);

  // Read while the first ready frame is drawn: a stored force never lets the app flash before it.
  const known = stored ?? (ready && identity ? firstKnown(identity, hosts) : null);
  if (known !== stored) setKnown(known);

  const latestLocale = useRef(locale);
  useLayoutEffect(() => {
    latestLocale.current = locale;
  });
  const checkNow = useRef<() => void>(() => {});
  useEffect(() => {
    if (!ready || !identity) return;
    pruneCachedForceUpdate(identity, hosts);
    const cycle = startForceUpdateCycle({
      ask: (signal) => fetchForceUpdate(identity, hosts, latestLocale.current, signal),
      onResult(result) {
        if (result.kind === 'answer') {
          const { response } = result;
          writeCachedForceUpdate(identity.packageName, { response, versionCode: identity.versionCode });
        }
        setKnown((before) => before && afterResult(before, result, identity));
      },
      onStillFresh: () => setKnown((before) => before && { ...before, now: Date.now() }),
    });
    checkNow.current = cycle.check;
    return cycle.stop;
  }, [ready, identity, hosts]);

  const cached = known?.cached ?? null;
  const now = known?.now ?? 0;
  const mode = effectiveMode(cached, now, known?.lastWarnAt);
  const forceAt = mode === 'warn' ? Date.parse(cached?.response.forceAt ?? '') : NaN;
  const passed = forceAt <= now;
  const polling = mode === 'force' || passed;
  useEffect(() => {
    if (!polling) return;
    const timer = setInterval(() => {
      if (currentAppState() === 'active') checkNow.current();
    }, FORCE_CHECK_MS);
    return () => clearInterval(timer);
  }, [polling]);
  useEffect(() => {
    if (!(forceAt > now)) return;
    const wait = Math.min(Math.max(forceAt - Date.now(), 0) + DEADLINE_SLACK_MS, FORCE_CHECK_MS);
    const timer = setTimeout(() => {
      if (Date.now() >= forceAt) checkNow.current();
      else setKnown((before) => before && { ...before, now: Date.now() });
    }, wait);
    return () => clearTimeout(timer);
  }, [forceAt, now]);

  const withLink = (rule: ForceUpdateRule): ForceUpdateRule =>
    rule.url !== null || !identity || !hosts.fallback
      ? rule
      : { ...rule, url: forceUpdateFallbackUrl(app, locale, identity.packageName) };

  const isForced = mode === 'force' && cached !== null && known?.unreachable === false;
  const escalated = cached?.response.mode === 'warn';
  // A warning's own words no longer fit once it has become a force.
  const hardRule = isForced
    ? withLink(escalated ? { ...cached.response, title: null, body: null, dismiss: null } : cached.response)
    : null;
  const soft = hardRule !== null && escalated && hasSoftForce(app);

  if (hardRule && !soft) return <ForceUpdateScreen locale={locale} rule={hardRule} />;
  if (known && !known.durable && !known.checked) {
    return (
      <View style={[styles.fill, { backgroundColor: colors.background }]}>
        <StatusBar style={themeMode === 'dark' ? 'light' : 'dark'} />
      </View>
    );
  }

  const state: UpdateGateState =
    soft && hardRule
      ? { mode: 'softForce', rule: hardRule, covering }
      : mode === 'warn' && cached
        ? { mode: 'warn', rule: withLink(cached.response) }
        : NO_UPDATE_RULE;
  return (
    <UpdateGateContext value={state}>
      <View style={styles.fill} aria-hidden={soft && covering}>
        {children}
      </View>
      {soft && hardRule && (
        <SoftForceOverlay app={app} locale={locale} rule={hardRule} onCoveringChange={setCovering} />
      )}
    </UpdateGateContext>
  );
}

function firstKnown(identity: InstallIdentity, hosts: ReturnType<typeof forceUpdateHostsForBuild>): Known {
  return {
    cached: readCachedForceUpdate(identity, hosts),
    durable: isUpdateStorageDurable(),
    checked: false,
    unreachable: false,
    lastWarnAt: null,
    now: Date.now(),
  };
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
