import { useEffect, useState } from 'react';

import { clearExternalHandoff, HANDOFF_COPY_WINDOW_MS, noteExternalHandoff } from '../ads/coordinator';
import { readAppDistribution } from '../core/app/distribution';
import { settings } from '../core/app/settings';
import { onAppActive } from '../device/appState';
import { copyText } from '../device/clipboard';
import { startActivity } from '../device/intents';
import { copySensitiveText, isPackageInstalled } from '../device/nativeCore';
import { openLink } from '../device/openLink';

/** The ways out of the app for a link: a download manager, the browser, the clipboard. */

export type ManagerKind = 'adm' | '1dm';
export type Manager = { kind: ManagerKind; packageName: string };
export type SendOutcome = 'manager' | 'chooser' | 'none';
export type SendOptions = {
  filename?: string | null;
  /** False: a link that no manager takes stays here instead of going to whichever app opens it. */
  implicitView?: boolean;
};

export const ADM_PACKAGES = ['com.dv.adm', 'com.dv.adm.pay'] as const;
const DM1_PACKAGE = 'idm.internet.download.manager';
export const DM1_PACKAGES = [`${DM1_PACKAGE}.plus`, DM1_PACKAGE, `${DM1_PACKAGE}.adm.lite`] as const;

export const MANAGER_CHAIN: readonly Manager[] = [
  ...ADM_PACKAGES.map((packageName): Manager => ({ kind: 'adm', packageName })),
  ...DM1_PACKAGES.map((packageName): Manager => ({ kind: '1dm', packageName })),
];

export const ADM_ACTIVITY = 'com.dv.adm.AEditor';
export const DM1_ACTIVITY = `${DM1_PACKAGE}.${settings.dm1Activity}`;

export const STORE_ADM = 'market://details?id=com.dv.adm';
export const STORE_ADM_WEB = `https://${settings.hosts.playStore}/store/apps/details?id=com.dv.adm`;

const VIEW = 'android.intent.action.VIEW';
const LONGEST_FILENAME = 200;

type InstallCheck = (packageName: string) => boolean | null;

function installedHere(packageName: string): boolean | null {
  try {
    return isPackageInstalled(packageName);
  } catch {
    return null;
  }
}

/** The managers to try; all of them where the device can't tell what is installed. */
export function resolveManagers(isInstalled: InstallCheck = installedHere): Manager[] {
  const answers = MANAGER_CHAIN.map(({ packageName }) => isInstalled(packageName));
  if (answers.includes(null)) return [...MANAGER_CHAIN];
  return MANAGER_CHAIN.filter((_, index) => answers[index]);
}

/** A sister edition may carry the activity under its own name or under the original's. */
export function componentCandidates(packageName: string, className: string): string[] {
  const own = `${packageName}.${className.slice(className.lastIndexOf('.') + 1)}`;
  return own === className ? [className] : [own, className];
}

export async function launch(
  packageName: string,
  className: string,
  data: string,
  extra: Record<string, string | boolean>,
): Promise<boolean> {
  noteExternalHandoff();
  try {
    await startActivity({ action: VIEW, packageName, className, data, extra });
    return true;
  } catch {
    // Missing or refusing: the next candidate is tried.
    clearExternalHandoff();
    return false;
  }
}

function extrasFor(
  kind: ManagerKind,
  link: string,
  filename: string | null,
): Record<string, string | boolean> {
  return kind === 'adm'
    ? { 'android.intent.extra.TEXT': link, ...(filename && { 'com.android.extra.filename': filename }) }
    : { ...(filename && { extra_filename: filename }), secure_uri: true, force_editor: true };
}

export async function runChain(link: string, options: SendOptions = {}): Promise<SendOutcome> {
  const filename = sanitiseFilename(options.filename ?? null);
  for (const { kind, packageName } of resolveManagers()) {
    const extras = extrasFor(kind, link, filename);
    for (const className of componentCandidates(packageName, kind === 'adm' ? ADM_ACTIVITY : DM1_ACTIVITY)) {
      if (await launch(packageName, className, link, extras)) return 'manager';
    }
  }
  if (options.implicitView === false) return 'none';
  noteExternalHandoff();
  try {
    await openLink(link);
    return 'chooser';
  } catch {
    clearExternalHandoff();
    return 'none';
  }
}

let sending: { link: string; outcome: Promise<SendOutcome> } | null = null;

/**
 * Never rejects. A second press for the same link shares the first one's outcome; another link waits its turn: it was
 * paid for and must go out too.
 */
export function sendToManager(link: string, options: SendOptions = {}): Promise<SendOutcome> {
  if (sending?.link === link) return sending.outcome;
  const before = sending?.outcome ?? Promise.resolve();
  const outcome = before.then(() => runChain(link, options)).catch((): SendOutcome => 'none');
  const own = { link, outcome };
  sending = own;
  void outcome.then(() => {
    if (sending === own) sending = null;
  });
  return outcome;
}

export function sendLabelKind(isInstalled?: InstallCheck): ManagerKind {
  return resolveManagers(isInstalled)[0]?.kind ?? 'adm';
}

/** Whose name the send button shows; looked up again when the person comes back, perhaps from installing one. */
export function useSendLabelKind(): ManagerKind {
  const [kind, setKind] = useState(() => sendLabelKind());
  useEffect(() => onAppActive(() => setKind(sendLabelKind())), []);
  return kind;
}

export function filenameFromLink(link: string): string | null {
  const written = /[?&]fn=([^&#]*)/.exec(link)?.[1];
  if (!written) return null;
  try {
    return decodeURIComponent(written.replaceAll('+', ' ')).trim() || null;
  } catch {
    return null;
  }
}

export function sanitiseFilename(name: string | null): string | null {
  if (name === null) return null;
  const clean = name
    .replace(/[\u0000-\u001f\u007f/\\]+/g, ' ')
    .replace(/\s+/g, ' ')
    .trim()
    .replace(/^\.+/, '')
    .slice(0, LONGEST_FILENAME)
    .trim();
  return clean || null;
}

export function isHttpsLink(link: string): boolean {
  return /^https:\/\//i.test(link);
}

export async function copyLink(link: string): Promise<void> {
  if (!isHttpsLink(link)) throw new Error('copyLink takes an https link');
  let copied = false;
  try {
    copied = copySensitiveText(link);
  } catch {
    // The ordinary clipboard takes it below.
  }
  noteExternalHandoff(HANDOFF_COPY_WINDOW_MS);
  if (!copied) await copyText(link);
}

export async function openInBrowser(link: string): Promise<void> {
  if (!isHttpsLink(link)) throw new Error('openInBrowser takes an https link');
  noteExternalHandoff();
  await openLink(link);
}

export function isStoreBuild(): boolean {
  return readAppDistribution() !== 'website';
}

export async function openAdmListing(): Promise<void> {
  noteExternalHandoff();
  try {
    await openLink(STORE_ADM);
  } catch (error) {
    if (isStoreBuild()) throw error;
    await openLink(STORE_ADM_WEB);
  }
}
