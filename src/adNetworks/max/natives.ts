/*
 * Loads a native ad ahead through the device's native module and turns the answer into a plain
 * object. Its id leads a view to the loaded ad, and its destroy gives the ad back to the module.
 */
import { fields, text } from '../../core/narrow';
import { maxNativeModule } from '../../device/maxNatives';

/** By this a native ad view is told which loaded ad to show. */
export const MAX_PRELOADED_NATIVE_KEY = 'tavorin_preloaded_native_id';

const NO_FILL = '204';

export type MaxPreloadedNative = {
  readonly id: string;
  readonly unitId: string;
  readonly title: string | null;
  readonly advertiser: string | null;
  readonly body: string | null;
  readonly callToAction: string | null;
  readonly iconUrl: string | null;
  readonly mediaContent: true | null;
  destroy(): void;
};

/** The ads that somebody still holds. */
const live = new Set<string>();

export async function preloadMaxNative(
  unitId: string,
  placement: string,
  module = maxNativeModule(),
): Promise<MaxPreloadedNative> {
  if (!module) {
    const error = new Error('MAX native preload is not in this binary');
    // classifyMaxNativeFailure calls this an 'error', not a 'no-fill', since the code differs from
    // NO_FILL.
    throw Object.assign(error, { code: 'unavailable' });
  }
  // A load that fails rejects here, before an id is noted, so there is nothing to destroy.
  const { loadId: id, isMediaViewAvailable, ...ad } = await module.preloadNativeAd(unitId, placement);
  live.add(id);
  return {
    id,
    unitId,
    title: text(ad.title) ?? null,
    advertiser: text(ad.advertiser) ?? null,
    body: text(ad.body) ?? null,
    callToAction: text(ad.callToAction) ?? null,
    iconUrl: text(ad.iconUrl) ?? null,
    mediaContent: isMediaViewAvailable === true || null,
    destroy() {
      // Set.delete is true only the first time, so a second destroy does not reach the module.
      if (live.delete(id)) module.destroyPreloadedNativeAd(id);
    },
  };
}

export function classifyMaxNativeFailure(error: unknown): 'no-fill' | 'error' {
  // String makes the number 204 and the text '204' equal; an error without a code counts as
  // 'error'.
  return String(fields(error)?.code) === NO_FILL ? 'no-fill' : 'error';
}
