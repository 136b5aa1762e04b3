import { createEvent } from '../state/event';

/**
 * Told by whatever changes what a member's page says of its owner. What they do with titles comes with `titleMarked`.
 */
export const ownPageChanged = createEvent<[what: 'bio' | 'collections' | 'posts' | 'replies']>();
