import type { CatalogRef } from '../../src/core/catalogRefs';
import { catalogue } from './catalogue';
import type { Encode } from './model';
import { hashOf } from './random';
import { SHOWCASE } from './showcase';

export type OtherSource = { id: string; quality?: string; magnetUri: string };

export type Files = {
  /** False: there is nothing to hand over yet. */
  hasFile: boolean;
  /** The first is the title's own file. */
  encodes: Encode[];
  otherSources: OtherSource[];
  /** False: listed, and yet no link can be made for it. */
  canBeLinked: boolean;
};

/** What there is to hand over of a film or an episode; undefined for anything else. */
export function filesOf(ref: CatalogRef): Files | undefined {
  const { titleByRef, episodeByRef } = catalogue();
  const title = titleByRef.get(ref);
  const episode = episodeByRef.get(ref)?.episode;
  const { encodes } = episode ?? title ?? {};
  if (!encodes || title?.type === 'SERIES') return undefined;
  const hasFile = title?.hasFile ?? encodes.length > 0;
  return {
    hasFile,
    encodes,
    otherSources:
      hasFile && encodes.length > 2 ? otherSources(ref, title?.title ?? episode?.title ?? '') : [],
    canBeLinked: hasFile && ref !== SHOWCASE.getUnavailable,
  };
}

function otherSources(ref: CatalogRef, name: string): OtherSource[] {
  return ['2160p', '1080p', undefined].map((quality, index) => {
    const id = `${ref}-source-${index}`;
    const hash = [0, 1, 2, 3, 4]
      .map((part) => hashOf(`${id}/${part}`).toString(16).padStart(8, '0'))
      .join('');
    const query = new URLSearchParams({ dn: name }).toString();
    return { id, quality, magnetUri: `magnet:?xt=urn:btih:${hash}&${query}` };
  });
}
