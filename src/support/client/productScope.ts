import type { ProductScope } from '../../core/routes/doors';

/** Whether the home app has what a help category is about. */
export function isFaqCategoryOffered(slug: string, scope: ProductScope): boolean {
  if (slug === 'api' || slug === 'billing') return scope.developerConsole && !scope.sellsNothingInApp;
  return slug !== 'streaming' || scope.streaming;
}

/** What a member loses with their account, as the keys of its texts. */
export function deletionDataItemKeys(scope: ProductScope): string[] {
  const items = [
    'profile',
    ...(scope.streaming ? ['watchHistory'] : []),
    'preferences',
    'community',
    ...(scope.developerConsole ? ['apiKeys'] : []),
    'sessions',
  ];
  return items.map((item) => `settings.deleteAccount.warning.dataItems.${item}`);
}

export function isDeletionReasonCategoryOffered(code: string, scope: ProductScope): boolean {
  return code !== 'other' && (code !== 'cost' || scope.developerConsole);
}
