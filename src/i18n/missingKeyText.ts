const ACRONYMS = new Map(
  (
    'API APIs SLA ID IDs URL URLs IMDb TMDB YTS OTA CSV APK AAB IP IPs DNS SSL TLS SMS OTP FAQ FAQs DMCA ISR ' +
    'CDN GDPR JSON HTTP HTTPS S3 R2 PG UI VPN OAuth'
  )
    .split(' ')
    .map((written) => [written.toLowerCase(), written]),
);

/** Readable words from a key's last part, for a text that no catalogue holds: `auth.apiTimeout` → "API timeout". */
export function humaniseMissingKey(key: string): string {
  const segment = key.split('.').filter(Boolean).at(-1) ?? key;
  const words = segment
    .replaceAll('IMDb', 'Imdb')
    .replaceAll('OAuth', 'Oauth')
    .split(/[\s_-]+/)
    .flatMap(missingKeyWords)
    .map((word) => word.toLowerCase());
  if (words.length === 0) return key;
  return words
    .map((word, i) => ACRONYMS.get(word) ?? (i === 0 ? word.charAt(0).toUpperCase() + word.slice(1) : word))
    .join(' ');
}

/** Splits camel case into words, and keeps acronyms and codes such as `s3` whole. */
export function missingKeyWords(piece: string): string[] {
  return piece.match(/[A-Za-z]\d+(?![a-z])|[A-Z]{2,}s(?![a-z])|[A-Z]+(?![a-z])|[A-Z]?[a-z]+|\d+/g) ?? [];
}
