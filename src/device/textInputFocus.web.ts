const TYPED_INTO =
  'input:not([type=checkbox], [type=radio], [type=button], [type=range]), textarea, [contenteditable]';

export function isTextInputFocused(): boolean {
  return document.activeElement?.matches(TYPED_INTO) ?? false;
}
