import { collectionId } from '../backend/data/publicIds';
import { SHOWCASE } from '../backend/data/showcase';
import { GUEST_TOKEN } from '../backend/data/supportRequests';

const { film, serial, serialSeason, serialEpisode, busyPerson, filmWithManyCredits } = SHOWCASE;

/** Each kind of screen, with a text that stands there once its answer was read. A new screen gets its line here. */
export const SCREENS = {
  '': 'Nosferatu',
  '/explore': 'A Hundred and Twenty Faces',
  '/search?q=nosferatu': 'Nosferatu',
  [`/movie/${film}`]: 'Synopsis',
  [`/season/${serialSeason}`]: 'Synopsis',
  [`/episode/${serialEpisode}`]: 'Synopsis',
  [`/movie/${film}/collections`]: 'Shadows on the wall',
  '/collections': 'Shadows on the wall',
  [`/collections/${collectionId('shadows-on-the-wall')}`]: 'Shadows on the wall',
  [`/movie/${filmWithManyCredits}/credits`]: 'Brigitte Helm',
  [`/series/${serial}/episodes`]: '1. The Severed Head',
  [`/series/${serial}/seasons`]: 'Season 1',
  [`/person/${busyPerson}`]: 'Biography',
  [`/person/${busyPerson}/filmography`]: 'A Trip to the Moon',
  '/community/guidelines?section=rules': 'Be kind',
  '/community/guidelines?section=policies': 'Community guidelines',
  '/community/search?q=shadow': 'Balkon, links',
  '/u/saturday-matinee': 'Under a glass roof',
  '/policy': 'What you may get',
  '/community': 'Watch her hands',
  '/community/p/robot-hands': 'Watch her hands',
  [`/get/accept/${film}`]: 'What you may get',
  '/help': 'Popular questions',
  '/help/downloads': 'How does a download work',
  [`/support/guest/${GUEST_TOKEN}`]: 'Is there a list of all silent films',
};

/** The same for the member who has something of everything. */
export const MEMBERS_SCREENS = {
  '/library': 'member',
  '/library/watchlist': 'Robinson Crusoe',
  '/library/not-interested': 'The Wonderful Rose-Tree',
  '/library/my-collections': 'For Sunday’s guests',
  '/library/posts': 'You have',
  '/library/replies': 'You have',
  '/community/activity': 'started a collection · Shadows',
  '/community/statements': 'No decisions about you',
  [`/library/collections/${collectionId('Three is enough')}/edit`]: 'Collection name',
  [`/library/collections/${collectionId('Three is enough')}/suggestions`]: 'Les Vampires',
  '/support/new': 'How can we help?',
  '/settings/blocks': 'Deleted account',
  '/settings/devices': 'Tablet in the kitchen',
  '/settings/notifications': 'Replies',
  '/settings/preferences': 'Reduce motion',
  '/settings/account/consent': 'Accepted',
  '/settings/account/emails': 'co\\*\\*\\*@',
  '/settings/account/profile': 'Save',
  '/settings/security/2fa': 'Two-factor authentication is off',
  '/settings/security/connected-accounts': 'Google',
  '/settings/security/sessions': 'Firefox on Linux',
};
