function on(event: 'focus' | 'blur', listener: () => void): () => void {
  window.addEventListener(event, listener);
  return () => window.removeEventListener(event, listener);
}

export function onWindowFocus(listener: () => void): () => void {
  return on('focus', listener);
}
export function onWindowBlur(listener: () => void): () => void {
  return on('blur', listener);
}
