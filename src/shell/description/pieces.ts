/** For tests alone: what a user can tell apart on a screen. */
import { formInFront } from '@/ui/form/testing';
import { type Element, inFront, isChosen, isDrawn, nameOf } from '@/ui/walk';
import { readMarks } from './marks';

const CONTROLS = ['button', 'tab', 'link', 'checkbox', 'switch'];
const MOST_PIECES = 80;

/** A control, a field with what it holds, or what is read out as one text. */
export type Piece = { text: string; element: Element; kind: 'control' | 'field' | 'text'; isInForm: boolean };

/** On one line, with the names of the members in place of their marks. */
export const lineOf = (text: string) => readMarks(text).replace(/\s+/g, ' ');

function piecesIn(element: Element, form?: Element, isInForm = element === form): Piece[] {
  return element.children.flatMap((child): Piece[] => {
    if (typeof child === 'string' || child.props['aria-hidden'] === true) return [];
    if (!isDrawn(child)) return piecesIn(child, form, isInForm || child === form);
    const { props, type } = child;
    const name = () => lineOf(nameOf(child)).trim();
    const piece = (kind: Piece['kind'], text = name()) => [{ text, element: child, kind, isInForm }];
    if (type === 'TextInput') return piece('field', `${name()} = ${lineOf(String(props.value ?? ''))}`);
    if (CONTROLS.includes(String(props.role))) {
      if (Object(props.accessibilityState).disabled) return piece('text');
      return piece('control', isChosen(child) ? `✓ ${name()}` : undefined);
    }
    return type === 'Text' || (props.accessible === true && props['aria-label'])
      ? piece('text')
      : piecesIn(child, form, isInForm);
  });
}

/** What stands on the open sheet, or else on the page. */
export const shown = () => piecesIn(inFront(), openForm());

const isWithin = (element: Element | null, whole: Element): boolean =>
  element !== null && (element === whole || isWithin(element.parent, whole));

/** The form of the open sheet, or else of the page. */
export function openForm(): Element | undefined {
  const form = formInFront();
  return form && isWithin(form, inFront()) ? form : undefined;
}

/** Whether the piece can be used by itself: the fields of a form are filled in together. */
export const canUse = ({ kind, isInForm }: Piece) => kind !== 'text' && !isInForm;

export const textsOf = (pieces: readonly Piece[]) => pieces.map(({ text }) => text);

/** The name alone, whatever the piece holds and whether it is chosen. */
export const bareName = (text: string) => text.replace(/^✓ | = .*/g, '');

/** The names of all pieces, whatever they hold. */
export const looksOf = (pieces: readonly Piece[]) => textsOf(pieces).map(bareName).join('\n');

export const fieldsOf = (form: Element) => piecesIn(form).filter(({ kind }) => kind !== 'text');

/** Whether the fields hold a record's values: what changes one is a form of its own. */
export const holdRecord = (fields: readonly Piece[]) => fields.some(({ text }) => text.includes('= ‹'));

export const REFUSAL = 'Reddedildi.';
export const isOnEveryScreen = (text: string) =>
  /^(Geri|Kapat|Vazgeç|Mesajı gizle|)$/.test(text) || text.endsWith(REFUSAL);

/**
 * Each text once, without the labels that the fields repeat. Of rows that look alike it shows by their controls what
 * each offers.
 */
export function worthNoting(pieces: readonly Piece[]): Piece[] {
  const texts = textsOf(pieces);
  const isLabel = (text: string, next = '') =>
    [' = ', ': '].some((sign) => next.startsWith(text.replace(/ \*$/, '') + sign));
  return pieces
    .filter(
      ({ text, kind }, index) =>
        (texts.indexOf(text) === index || kind === 'control') &&
        !isOnEveryScreen(text) &&
        !isLabel(text, texts[index + 1]),
    )
    .slice(0, MOST_PIECES);
}
