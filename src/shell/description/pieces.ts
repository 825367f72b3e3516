/** For tests alone: what a user can tell apart on a screen. */
import { formInFront } from '@/ui/form/testing';
import { type Element, inFront, isChosen, isDrawn, nameOf } from '@/ui/walk';
import { readMarks } from './marks';

const CONTROLS = ['button', 'tab', 'link', 'checkbox', 'switch'];
const MOST_PIECES = 80;

/** A control, a field with what it holds, or what is read out as one text. */
export type Piece = { text: string; element: Element; kind: 'control' | 'field' | 'text' };

const spoken = (element: Element) => readMarks(nameOf(element)).replace(/\s+/g, ' ').trim();

function piecesIn(element: Element): Piece[] {
  return element.children.flatMap((child): Piece[] => {
    if (typeof child === 'string' || child.props['aria-hidden'] === true) return [];
    if (!isDrawn(child)) return piecesIn(child);
    const { props, type } = child;
    const piece = (kind: Piece['kind'], text = spoken(child)) => [{ text, element: child, kind }];
    if (type === 'TextInput')
      return piece(
        'field',
        `${spoken(child)} = ${readMarks(String(props.value ?? '')).replace(/\s+/g, ' ')}`,
      );
    if (CONTROLS.includes(String(props.role))) {
      if (Object(props.accessibilityState).disabled) return piece('text');
      return piece('control', isChosen(child) ? `✓ ${spoken(child)}` : undefined);
    }
    return type === 'Text' || (props.accessible === true && props['aria-label'])
      ? piece('text')
      : piecesIn(child);
  });
}

/** What stands on the open sheet, or else on the page. */
export const shown = () => piecesIn(inFront());

const isWithin = (element: Element | null, whole: Element): boolean =>
  element !== null && (element === whole || isWithin(element.parent, whole));

/** The form of the open sheet, or else of the page. */
export function openForm(): Element | undefined {
  const form = formInFront();
  return form && isWithin(form, inFront()) ? form : undefined;
}

/** The names of its fields, whatever they hold. */
export const fieldNames = (form: Element) =>
  piecesIn(form)
    .map(({ text }) => bareName(text))
    .join('\n');

/** Whether the piece can be used by itself: the fields of a form are filled in together. */
export function canUse({ element, kind }: Piece): boolean {
  const form = openForm();
  return kind !== 'text' && !(form && isWithin(element, form));
}

export const textsOf = (pieces: readonly Piece[]) => pieces.map(({ text }) => text);

/** The name alone, whatever the piece holds and whether it is chosen. */
export const bareName = (text: string) => text.replace(/^✓ | = .*/g, '');

export const REFUSAL = 'Reddedildi.';
export const isOnEveryScreen = (text: string) =>
  /^(Geri|Kapat|Vazgeç|Mesajı gizle|)$/.test(text) || text.endsWith(REFUSAL);

/** Each piece once, without the labels that the fields repeat. */
export function worthNoting(pieces: readonly Piece[]): Piece[] {
  const texts = textsOf(pieces);
  const isLabel = (text: string, next = '') =>
    [' = ', ': '].some((sign) => next.startsWith(text.replace(/ \*$/, '') + sign));
  return pieces
    .filter(
      ({ text }, index) =>
        texts.indexOf(text) === index && !isOnEveryScreen(text) && !isLabel(text, texts[index + 1]),
    )
    .slice(0, MOST_PIECES);
}
