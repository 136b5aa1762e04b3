/** A title that a member can ask the community's team for. */
export type UnavailableTitle = {
  scope: 'TITLES' | 'EPISODES';
  /** A bare catalogue reference. */
  targetId: string;
  title: string;
  year: number | null;
};

/** The community's feed with a request for the title already begun. Each press gives a nonce of its own. */
export function communityRequestHref(locale: string, target: UnavailableTitle, nonce: string): string {
  const { targetId, scope, title, year } = target;
  const query = [
    `request=${encodeURIComponent(targetId)}`,
    `scope=${scope}`,
    `title=${encodeURIComponent(title)}`,
    ...(year === null ? [] : [`year=${year}`]),
    `n=${encodeURIComponent(nonce)}`,
  ];
  return `/${locale}/community?${query.join('&')}`;
}
