/** A browser can't keep its page out of screenshots, so nothing waits for it. */
export async function blockScreenCapture(_key: string): Promise<void> {}

export async function releaseScreenCapture(_key: string): Promise<void> {}
