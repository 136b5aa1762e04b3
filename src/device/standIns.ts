/** Native modules that something else plays: none on a phone. */
export const standIns: ReadonlySet<string> = new Set();
