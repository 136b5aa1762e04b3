/** The characters of a mailed code: none that looks like another. */
export const MAGIC_CODE_ALPHABET = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
