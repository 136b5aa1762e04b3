/** This app words the watchlist as favourites and the community as a forum. */
export const LUMORA_KEY_ALIASES: Readonly<Record<string, string>> = Object.freeze({
  'library.myList.pane.watchlist': 'library.favorites.pane',
  'library.watchlist.title': 'library.favorites.title',
  'library.watchlist.homeRow': 'library.favorites.homeRow',
  'library.watchlist.save': 'library.favorites.add',
  'library.watchlist.remove': 'library.favorites.remove',
  'library.watchlist.removeSelectedPrompt': 'library.favorites.removeSelectedPrompt',
  'library.watchlist.clearUnavailablePrompt': 'library.favorites.clearUnavailablePrompt',
  'library.myList.empty.watchlist.title': 'library.favorites.emptyTitle',
  'library.toast.watchlistAdded': 'library.favorites.toastAdded',
  'library.toast.watchlistRemoved': 'library.favorites.toastRemoved',
  'home.signUpBand.bodyLumora': 'library.favorites.signUpBandBody',
  'settings.deleteAccount.confirm.questionBodyNoHistory':
    'library.favorites.deleteAccountQuestionBodyNoHistory',
  'settings.deleteAccount.warning.descriptionNoHistory':
    'library.favorites.deleteAccountDescriptionNoHistory',
  'community.pushAsk.benefitCommunity': 'community.pushAsk.benefitForum',
  'community.ageGate.title': 'community.ageGate.titleForum',
});
