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

/** Keys that follow so quickly are a scanner's, and go where its first ones went, though a field has got the focus. */
const GOES_ON_MS = 50;

const hearers: ((key: string) => boolean)[] = [];
let heardAt = Number.NEGATIVE_INFINITY;

function hearKey(event: KeyboardEvent) {
  const goesOn = event.timeStamp - heardAt < GOES_ON_MS;
  if ((isTyping() && !goesOn) || event.ctrlKey || event.metaKey || event.altKey) return;
  // What lies on top hears them alone.
  if (!hearers.at(-1)?.(event.key)) return;
  heardAt = event.timeStamp;
  event.preventDefault();
  event.stopPropagation();
}

export function hearStrayKeys(hear: (key: string) => boolean): () => void {
  hearers.push(hear);
  document.addEventListener('keydown', hearKey, true);
  return () => void hearers.splice(hearers.indexOf(hear), 1);
}
