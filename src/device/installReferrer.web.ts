/** Nothing is installed in a browser. */
export async function readInstallReferrer(): Promise<string | null> {
  return null;
}
