/** The home apps of one code base. This one is `lumora`. */
export type AppId = 'tavorin' | 'lumora' | 'tavorina';
