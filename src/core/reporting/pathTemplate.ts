/** The fixed segments of the backend's paths. Everything else names somebody or something. */
export const ROUTE_WORDS = new Set(
  `
    2fa accept acceptance account accounts activity add admob-ssv ads ads-config app apple articles
    attachments auth authorize availability avatar backup-codes billing bio blocks bulk callback cancel
    cancel-by-token can-remove capabilities cards catalog catalogue categories category change changelog
    channels close collections community completeness confirm connect consent contact containing content
    continue-watching copy correct credits current data-export default delete deliveries demo-key
    developer devices device-token disable discussion dismiss docs download downloads email encodes
    enquiry episode episodes estimate event-types exchange explore exports faq featured feed feedback
    filmography flair force-update fork genres google grouped guest handoff hide home imports incidents
    index.xml info initiate invitations invoices join keep keys language legal letterboxd library limits
    link local lock login logout macros magic-link max-s2s me member members mentions messages metadata
    mine moods mutes native next-charge nonce notifications not-interested nsfw oauth2 openapi
    openapi.json openapi.yaml order outstanding overlay password password-reset payment-method person
    phone pin plan play-all playback policies policy portal posts preferences presence preview primary
    privacy private-watch profile progress providers ratings reaction read read-all reasons redeem reel
    refresh regenerate register release render renew reopen replay replies report reports request
    requests resend resend-verification resolve retry revoke revoke-all-others rewarded rotate rows
    rules save saved search season seasons seen session session-transfer sessions set setup share signup
    similar sitemap socials spend spoiler staff start statements status subscriptions suggest
    suggestions support support-requests surprise tax team telemetry theme tickets title titles token
    topic-groups topics top-searches tracks trailers trending trusted-devices unavailable undo
    unread-count unsubscribe upgrade usage user username vapid-key verification verify verify-code
    verify-setup verify-token version viewing watched watchlist webhooks
  `
    .trim()
    .split(/\s+/),
);

/** An API path without what it names: `/catalog/title/mv_1?locale=en` becomes `/catalog/title/:id`. */
export function pathTemplate(path: string): string {
  // The split keeps what stands before the first question mark or hash, so no query value gets
  // through. '/catalog/title/mv_1' then gives '', 'catalog', 'title' and 'mv_1'; the empty segment
  // comes from the leading slash and is kept, so that the joined path starts with a slash again.
  // Words match exactly, letter case included: 'Catalog' would become ':id'. A new fixed segment
  // has to be added to ROUTE_WORDS, or endpoints that differ only in it share one template and
  // with it one fingerprint in the reports.
  const [bare = ''] = path.split(/[?#]/, 1);
  return bare
    .split('/')
    .map((segment) => (segment === '' || ROUTE_WORDS.has(segment) ? segment : ':id'))
    .join('/');
}
