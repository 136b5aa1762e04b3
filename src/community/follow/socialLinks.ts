import { useEffect, useState } from 'react';

import { apiGet } from '../../core/api/apiClient';
import { withQuery } from '../../core/api/query';
import { logger } from '../../core/logger';
import { fields } from '../../core/narrow';
import { openLink } from '../../device/openLink';

/** The app's own pages elsewhere, in the order in which they are shown. */
export const SOCIAL_PLATFORMS = ['whatsapp', 'facebook', 'instagram'] as const;
export type SocialPlatform = (typeof SOCIAL_PLATFORMS)[number];

export const SOCIAL_PLATFORM_NAMES: Readonly<Record<SocialPlatform, string>> = {
  whatsapp: 'WhatsApp',
  facebook: 'Facebook',
  instagram: 'Instagram',
};

export type SocialLinks = Readonly<Partial<Record<SocialPlatform, string>>>;
export const NO_SOCIAL_LINKS: SocialLinks = Object.freeze({});

const LOG = 'Socials';
const WEB_LINK = /^https:\/\/[a-z\d.-]+(:\d+)?([/?#]\S*)?$/i;

export function parseSocialLinks(answer: unknown): SocialLinks {
  const sent = fields(answer);
  const found = SOCIAL_PLATFORMS.flatMap((platform) => {
    const value = sent?.[platform];
    const link = typeof value === 'string' ? value.trim() : '';
    return WEB_LINK.test(link) ? [[platform, link]] : [];
  });
  return found.length > 0 ? Object.freeze(Object.fromEntries(found)) : NO_SOCIAL_LINKS;
}

export function linkedPlatforms(links: SocialLinks): SocialPlatform[] {
  return SOCIAL_PLATFORMS.filter((platform) => links[platform] !== undefined);
}

const reads = new Map<string, Promise<SocialLinks>>();
const finished = new Map<string, SocialLinks>();

/** Asks once for each app until the process ends. Without an answer there are no links. */
export function loadSocialLinks(app: string): Promise<SocialLinks> {
  const known = reads.get(app);
  if (known) return known;
  const read = apiGet(withQuery('/app/socials', { app }), { auth: false, suppressUnauthorized: true })
    .then(parseSocialLinks)
    .catch((error) => {
      logger.debug(LOG, 'social links unavailable', error);
      return NO_SOCIAL_LINKS;
    })
    .then((links) => {
      finished.set(app, links);
      return links;
    });
  reads.set(app, read);
  return read;
}

/** Null while the links aren't known yet. */
export function useSocialLinks(app: string | null | undefined): SocialLinks | null {
  const [loaded, setLoaded] = useState<{ app: string; links: SocialLinks } | null>(null);
  useEffect(() => {
    if (!app) return;
    let isWanted = true;
    void loadSocialLinks(app).then((links) => {
      if (isWanted) setLoaded({ app, links });
    });
    return () => {
      isWanted = false;
    };
  }, [app]);
  if (!app) return NO_SOCIAL_LINKS;
  return finished.get(app) ?? (loaded?.app === app ? loaded.links : null);
}

export function openSocialLink(url: string): void {
  openLink(url).catch((error) => logger.warn(LOG, 'could not open a social link', error));
}
