const FIELDS = 'input, textarea';

export const isTyping = (): boolean => document.activeElement?.matches(FIELDS) ?? false;

const keepFocus = (event: MouseEvent) => {
  const isInField = event.target instanceof Element && event.target.closest(FIELDS);
  if (!isInField && isTyping()) event.preventDefault();
};

export function keepFocusInField(): () => void {
  document.addEventListener('mousedown', keepFocus);
  return () => document.removeEventListener('mousedown', keepFocus);
}
