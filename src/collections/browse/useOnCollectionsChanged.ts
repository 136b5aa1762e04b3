import { useRef } from 'react';

import { useOnScreenRefocus } from '../../chrome/screen/screenEvents';
import { collectionsChangedVersion } from '../changes';

/** Tells a list on return to its screen that some collection isn't what it was when the screen was left. */
export function useOnCollectionsChanged(onChanged: () => void): void {
  const versionSeen = useRef(collectionsChangedVersion());
  useOnScreenRefocus(() => {
    const version = collectionsChangedVersion();
    if (version === versionSeen.current) return;
    versionSeen.current = version;
    onChanged();
  });
}
