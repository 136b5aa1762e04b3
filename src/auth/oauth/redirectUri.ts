let redirectUri = '';

/** Where an outside provider sends people back to after they signed in there. */
export function setNativeRedirectUri(uri: string): void {
  redirectUri = uri;
}

export function nativeRedirectUri(): string {
  if (!redirectUri) {
    throw new Error(
      'OAuth callback URI is not registered — call setNativeRedirectUri() from the root layout',
    );
  }
  return redirectUri;
}

/** Whether an outside provider can be offered at all. */
export function hasNativeRedirectUri(): boolean {
  return redirectUri !== '';
}
