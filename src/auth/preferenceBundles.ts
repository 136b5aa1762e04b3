import type { PreferenceSwitch, UserPreferences } from './preferences';

/** One switch on the screen that stands for several fields. */
export type PreferenceBundle = {
  key: string;
  on: Readonly<Partial<Record<PreferenceSwitch, boolean>>>;
  /** The one field that shows the switch's state; without it all of them do. */
  reflects?: PreferenceSwitch;
  /** Turned off with the switch, and not on with it. */
  offAlso?: readonly PreferenceSwitch[];
};

export const PREFERENCE_BUNDLES: readonly PreferenceBundle[] = [
  {
    key: 'notifications',
    on: { notificationsEmail: true, notificationsPush: true },
    offAlso: ['notificationsMarketing'],
  },
  {
    key: 'privacy',
    on: {
      privacyProfilePublic: true,
      privacyShowEmail: true,
      presenceEnabled: true,
      personalisedRowsEnabled: true,
    },
    reflects: 'privacyProfilePublic',
  },
  {
    key: 'autoplayPreviews',
    on: {
      autoplayNext: true,
      autoplayPreviews: true,
      showOriginalTitles: true,
      spoilerSuppression: false,
      dataSaver: false,
    },
  },
];

/** Notifications have a screen of their own. */
export const PREFERENCE_SCREEN_BUNDLES = PREFERENCE_BUNDLES.filter(({ key }) => key !== 'notifications');

export function bundleIsOn(preferences: UserPreferences | null, { on, reflects }: PreferenceBundle): boolean {
  if (!preferences) return false;
  if (reflects) return on[reflects] !== undefined && preferences[reflects] === on[reflects];
  return switches(on).every(([field, value]) => preferences[field] === value);
}

export function bundlePatch({ on, offAlso = [] }: PreferenceBundle, turnOn: boolean): UserPreferences {
  const patch: UserPreferences = {};
  for (const [field, value] of switches(on)) patch[field] = value === turnOn;
  if (!turnOn) for (const field of offAlso) patch[field] = false;
  return patch;
}

function switches(on: PreferenceBundle['on']): [PreferenceSwitch, boolean][] {
  return (Object.entries(on) as [PreferenceSwitch, boolean][]).filter(
    ([, value]) => typeof value === 'boolean',
  );
}
