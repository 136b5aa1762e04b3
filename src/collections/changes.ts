/** Lists of collections read again on return when a collection was made or changed elsewhere in the app. */
let version = 0;

export function markCollectionsChanged(): void {
  version += 1;
}

export function collectionsChangedVersion(): number {
  return version;
}
