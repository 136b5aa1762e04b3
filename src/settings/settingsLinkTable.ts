import type { DoorKey } from '../core/routes/doors';
import { ROUTES } from '../core/routes/routePaths';
import {
  BellIcon,
  ChildCareIcon,
  ClockIcon,
  CopyrightIcon,
  DevicesIcon,
  DocumentIcon,
  DownloadIcon,
  EyeIcon,
  EyeOffIcon,
  GavelIcon,
  HelpIcon,
  HourglassIcon,
  InfoIcon,
  KeyIcon,
  LinkIcon,
  LockIcon,
  MailIcon,
  PaletteIcon,
  PersonIcon,
  PhoneIcon,
  PrivacyTipIcon,
  ReportIcon,
  RuleIcon,
  ShieldIcon,
  TrashIcon,
  TuneIcon,
  VerifiedUserIcon,
  type NamedIcon,
} from '../design/icons';

export type SettingsLinkSection = 'account' | 'security' | 'preferences' | 'privacy' | 'danger';

export type SettingsLink = {
  route: string;
  section: SettingsLinkSection;
  labelKey: string;
  descKey?: string;
  icon: NamedIcon;
  memberOnly: boolean;
};

/** In the order in which they stand on the page. */
export const SETTINGS_SECTION_TITLES: Readonly<Record<SettingsLinkSection, string>> = {
  account: 'settings.account',
  security: 'settings.security',
  preferences: 'settings.preferencesSection',
  privacy: 'settings.privacySection',
  danger: 'settings.dangerZone',
};

function link(
  section: SettingsLinkSection,
  route: string,
  name: string,
  icon: NamedIcon,
  memberOnly = true,
): SettingsLink {
  const [labelKey, descKey] = [`settings.nav.${name}`, `settings.nav.desc.${name}`];
  return { route, section, labelKey, descKey, icon, memberOnly };
}

const FOR_ALL = false;

/** Every page that a home app of the family may link. */
export const SETTINGS_LINKS: readonly SettingsLink[] = [
  link('account', ROUTES.SETTINGS_PROFILE, 'profile', PersonIcon),
  link('account', ROUTES.SETTINGS_EMAILS, 'emails', MailIcon),
  link('account', ROUTES.SETTINGS_PHONES, 'phones', PhoneIcon),
  link('account', ROUTES.SETTINGS_DATA_EXPORT, 'dataExport', DownloadIcon),
  link('account', ROUTES.SETTINGS_CONSENT, 'consent', VerifiedUserIcon),
  link('account', ROUTES.COMMUNITY_STATEMENTS, 'statements', GavelIcon),
  link('security', ROUTES.SETTINGS_PASSWORD, 'password', LockIcon),
  link('security', ROUTES.SETTINGS_2FA, 'twoFactor', KeyIcon),
  link('security', ROUTES.SETTINGS_SESSIONS, 'sessions', DevicesIcon),
  link('security', ROUTES.SETTINGS_TRUSTED_DEVICES, 'trustedDevices', VerifiedUserIcon),
  link('security', ROUTES.SETTINGS_DEVICES, 'devices', DevicesIcon, FOR_ALL),
  link('security', ROUTES.SETTINGS_CONNECTED_ACCOUNTS, 'connectedAccounts', LinkIcon),
  link('preferences', ROUTES.SETTINGS_NOTIFICATIONS, 'notifications', BellIcon, FOR_ALL),
  link('preferences', ROUTES.SETTINGS_PREFERENCES, 'preferences', TuneIcon, FOR_ALL),
  link('preferences', ROUTES.SETTINGS_DISPLAY, 'display', PaletteIcon, FOR_ALL),
  {
    route: ROUTES.LIBRARY_AVAILABILITY_ALERTS,
    section: 'preferences',
    labelKey: 'catalog.availability.title',
    icon: ClockIcon,
    memberOnly: false,
  },
  link('privacy', ROUTES.SETTINGS_BLOCKS, 'blocks', ShieldIcon, FOR_ALL),
  link('privacy', ROUTES.SETTINGS_PROFILE_PRIVACY, 'profilePrivacy', EyeIcon, FOR_ALL),
  {
    route: ROUTES.LIBRARY_PRIVATE_WATCH,
    section: 'privacy',
    labelKey: 'catalog.privateWatch.title',
    icon: EyeOffIcon,
    memberOnly: false,
  },
  link('danger', ROUTES.SETTINGS_DELETE_ACCOUNT, 'deleteAccount', TrashIcon),
];

const allBut = (...left: string[]) =>
  SETTINGS_LINKS.map(({ route }) => route).filter((route) => !left.includes(route));

export const TAVORIN_SETTINGS_LINKS: readonly string[] = allBut();
export const TAVORINA_SETTINGS_LINKS: readonly string[] = allBut(
  ROUTES.LIBRARY_AVAILABILITY_ALERTS,
  ROUTES.LIBRARY_PRIVATE_WATCH,
);
export const LUMORA_SETTINGS_LINKS: readonly string[] = allBut(
  ROUTES.SETTINGS_DISPLAY,
  ROUTES.LIBRARY_AVAILABILITY_ALERTS,
  ROUTES.SETTINGS_PROFILE_PRIVACY,
  ROUTES.LIBRARY_PRIVATE_WATCH,
);

type DoorSection = 'help' | 'legal';

export const SETTINGS_DOOR_SECTION_TITLES: Readonly<Record<DoorSection, string>> = {
  help: 'settings.helpSection',
  legal: 'settings.legalSection',
};

/** How the ways to help and to legal texts look here. Mails have no row: the help page leads to them. */
export const SETTINGS_DOOR_ROWS: Readonly<
  Partial<Record<DoorKey, { section: DoorSection; descKey?: string; icon: NamedIcon }>>
> = {
  help: { section: 'help', icon: HelpIcon },
  report: { section: 'help', descKey: 'settings.help.reportDoorBody', icon: ReportIcon },
  takedown: { section: 'help', descKey: 'takedown.notice.settingsBody', icon: CopyrightIcon },
  takedownStatus: { section: 'help', descKey: 'takedown.status.settingsBody', icon: HourglassIcon },
  contentPolicy: { section: 'legal', icon: RuleIcon },
  privacy: { section: 'legal', icon: PrivacyTipIcon },
  terms: { section: 'legal', icon: DocumentIcon },
  deleteAccountInfo: { section: 'legal', descKey: 'legal.deleteAccount.how.title', icon: InfoIcon },
  childSafety: { section: 'legal', icon: ChildCareIcon },
};
