import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { toBareCatalogRef } from '../core/catalogRefs';
import { ROUTES } from '../core/routes/routePaths';
import { useAuth } from '../core/session/authContext';
import type { LocaleCode } from '../i18n/locales';
import { useLocaleRouter } from '../navigation/localeRouter';
import { ConsentGate } from './screen/ConsentGate';
import { HandoffFailed } from './screen/HandoffFailed';
import { GateSkeleton, TabsSkeleton } from './screen/HandoffSkeletons';
import { HandoffTabs } from './screen/HandoffTabs';
import { handoffHeading } from './screen/heading';
import { useEncodes, useTitleCard, useTitlePackage } from './screen/titleReads';

export type HandoffScreenProps = {
  locale: LocaleCode;
  /** Only the first is used. */
  catalogRefs: readonly string[];
  /** Given, the caller's bar shows the heading. */
  onTitle?: (title: string, subtitle?: string) => void;
  topInset?: number;
  bottomInset?: number;
  /** Given, the policy is accepted elsewhere: called when that is due. */
  onGate?: () => void;
  /** Given, this screen is where the policy is accepted: called once it is. */
  onAccepted?: () => void;
  /** Called when there is something to hand over. */
  onReady?: () => void;
  barCarriesBack?: boolean;
};

/** Starts afresh for another title or language, and when the viewer signs in or out. */
export function HandoffScreen(props: HandoffScreenProps) {
  const generation = useViewerGeneration();
  return <HandoffBody key={[generation, props.locale, props.catalogRefs.join()].join(':')} {...props} />;
}

/** The first settling of the sign-in state is no change of viewer. */
function useViewerGeneration(): number {
  const { status } = useAuth();
  const viewer = status === 'authenticated' ? 'member' : status === 'unauthenticated' ? 'guest' : null;
  const [known, setKnown] = useState({ viewer, generation: 0 });
  if (viewer === null || viewer === known.viewer) return known.generation;
  const next = { viewer, generation: known.viewer === null ? known.generation : known.generation + 1 };
  setKnown(next);
  return next.generation;
}

export function HandoffBody({
  locale,
  catalogRefs,
  onTitle,
  topInset = 0,
  bottomInset = 0,
  onGate,
  onAccepted,
  onReady,
  barCarriesBack = false,
}: HandoffScreenProps) {
  const [given] = catalogRefs;
  const ref = given === undefined ? undefined : (toBareCatalogRef(given) ?? given);
  const { card, parentYear } = useTitleCard(ref, locale);
  const source = useTitlePackage(ref, locale);
  const { pkg, reading } = source;
  const usable = pkg?.policyAccepted === true;
  const encodes = useEncodes(ref, usable);
  const [acceptedHere, setAcceptedHere] = useState(false);

  const needsConsent = pkg !== null && !usable && !acceptedHere;
  const gateHandedOff = needsConsent && onGate !== undefined;
  const acceptanceDone = onAccepted !== undefined && (acceptedHere || usable);
  const loading = (reading && !needsConsent && !usable) || gateHandedOff || acceptanceDone;

  const { title, subtitle } = handoffHeading(locale, card, parentYear);
  const tellTitle = useEffectEvent(() => onTitle?.(title, subtitle));
  useEffect(() => tellTitle(), [title, subtitle]);
  useOnce(gateHandedOff, onGate);
  useOnce(usable && !acceptedHere, onAccepted);
  useOnce(usable && onAccepted === undefined, onReady);

  const router = useLocaleRouter(locale);
  const frame = {
    locale,
    topInset,
    bottomInset,
    onReadPolicy: () => router.push(ROUTES.HANDOFF_POLICY),
  };

  if (loading) {
    const gateShaped = gateHandedOff || (onAccepted !== undefined && !acceptanceDone);
    return gateShaped ? (
      <GateSkeleton {...frame} />
    ) : (
      <TabsSkeleton {...frame} withHead={onTitle === undefined} />
    );
  }
  if (needsConsent) {
    const accepted = () => {
      setAcceptedHere(true);
      if (onAccepted) onAccepted();
      else source.retry();
    };
    return (
      <ConsentGate
        {...frame}
        policy={pkg.policy}
        barCarriesBack={barCarriesBack}
        onSending={source.cancel}
        onAccepted={accepted}
      />
    );
  }
  if (usable && ref !== undefined) {
    return <HandoffTabs {...frame} titleRef={ref} pkg={pkg} card={card} encodes={encodes} />;
  }
  return (
    <HandoffFailed
      {...frame}
      message={source.error}
      secondsLeft={source.secondsLeft}
      onRetry={source.retry}
    />
  );
}

/** Calls `tell` the first time that it is due, and never again for the same body. */
function useOnce(due: boolean, tell: (() => void) | undefined): void {
  const told = useRef(false);
  const tellOnce = useEffectEvent(() => {
    if (told.current || !tell) return;
    told.current = true;
    tell();
  });
  useEffect(() => {
    if (due) tellOnce();
  }, [due]);
}
