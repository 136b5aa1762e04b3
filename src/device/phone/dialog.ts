export type DialogButton = {
  label: string;
  testId: string;
  /** Runs after the dialog closed. */
  onPress?: () => void;
  /** Runs while the dialog stays. */
  onAction?: () => void;
};

export type PhoneDialog = {
  testId: string;
  title?: string;
  text?: string;
  details?: { label: string; testId: string; value: string }[];
  content?: HTMLElement;
  buttons: DialogButton[];
  /** Without it the person has to choose a button. */
  onDismiss?: () => void;
};

const STYLE = {
  dialog:
    'margin:auto;border:0;border-radius:28px;padding:24px;width:min(320px,85vw);background:#2b2930;color:#e6e0e9;' +
    'font:14px/20px system-ui,sans-serif;overflow-wrap:anywhere',
  title: 'margin:0 0 12px;font-size:20px;line-height:28px;font-weight:400',
  text: 'margin:0 0 12px;white-space:pre-line;color:#cac4d0',
  buttons: 'display:flex;flex-wrap:wrap;justify-content:flex-end;gap:8px;margin-top:12px',
  button:
    'border:0;border-radius:20px;padding:10px 12px;background:none;color:#d0bcff;font:inherit;cursor:pointer',
};

function element(tag: string, style: string, text?: string, testId?: string): HTMLElement {
  const made = document.createElement(tag);
  made.style.cssText = style;
  if (text !== undefined) made.textContent = text;
  if (testId) made.dataset.testid = testId;
  return made;
}

/**
 * What the phone itself shows over the app: plain DOM, so that it works without the app and above all its layers.
 * Answers what takes it away again.
 */
export function showPhoneDialog({
  testId,
  title,
  text,
  details = [],
  content,
  buttons,
  onDismiss,
}: PhoneDialog): () => void {
  const dialog = document.createElement('dialog');
  dialog.style.cssText = STYLE.dialog;
  dialog.dataset.testid = testId;

  const leave = (then?: () => void) => {
    dialog.close();
    dialog.remove();
    then?.();
  };

  if (title) dialog.append(element('h2', STYLE.title, title));
  if (text) dialog.append(element('p', STYLE.text, text));
  for (const { label, testId: id, value } of details) {
    const line = element('p', STYLE.text, `${label}: `);
    line.append(element('span', 'color:#e6e0e9', value, id));
    dialog.append(line);
  }
  if (content) dialog.append(content);
  const row = element('div', STYLE.buttons);
  for (const { label, testId: id, onPress, onAction } of buttons) {
    const button = element('button', STYLE.button, label, id);
    button.addEventListener('click', () => (onAction ? onAction() : leave(onPress)));
    row.append(button);
  }
  dialog.append(row);

  // The page hears no key of an open dialog: Escape would press the app's back button under it.
  dialog.addEventListener('keydown', (event) => event.stopPropagation());
  dialog.addEventListener('cancel', (event) => {
    event.preventDefault();
    if (onDismiss) leave(onDismiss);
  });
  dialog.addEventListener('click', (event) => {
    if (event.target === dialog && onDismiss && isOutside(dialog, event)) leave(onDismiss);
  });

  document.body.append(dialog);
  dialog.showModal();
  return leave;
}

/** The phone's back button is for what lies in front. False where no dialog does. */
export function pressBackOnDialog(): boolean {
  const front = document.querySelector('body > dialog:last-of-type');
  front?.dispatchEvent(new Event('cancel'));
  return front !== null;
}

function isOutside(dialog: HTMLElement, { clientX, clientY }: MouseEvent): boolean {
  const { left, right, top, bottom } = dialog.getBoundingClientRect();
  return clientX < left || clientX > right || clientY < top || clientY > bottom;
}
