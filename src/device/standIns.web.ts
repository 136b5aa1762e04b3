/** Native modules whose part a browser twin plays. */
export const standIns: ReadonlySet<string> = new Set(['NitroModules', 'RNCNetInfo']);
