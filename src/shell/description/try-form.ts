/** For tests alone: fills in the form in front, and tells what follows. */
import { fireEvent } from '@testing-library/react-native';
import { fillIn, saveLabelOf } from '@/ui/form/testing';
import { alerts, nameOf, sheets, tap } from '@/ui/walk';
import type { MarkedApp } from './marked-app';
import { readMarks } from './marks';
import {
  canUse,
  fieldsOf,
  holdRecord,
  isOnEveryScreen,
  lineOf,
  openForm,
  type Piece,
  shown,
  textsOf,
  worthNoting,
} from './pieces';

/**
 * Caps how many texts a single cause may list. If an entry brings up eleven new texts, the first
 * eight are joined with ' | ' and the other three are dropped without a mark.
 */
const MOST_CHANGES = 8;

/** What fields want that don't take just any text or number. */
const wanted: Readonly<Record<string, string>> = {
  'Alış (1 birim = ? TL)': '41.25',
  'Anahtar (dışa aktarma ve API’de)': 'alan_1',
  'Bitiş günü': '2031-05-06',
  'Dönem (YYYY-AA)': '2026-03',
  'Faydalı ömür (yıl)': '7',
  'Günlük çalışma saati': '9',
  'Hesap kodu': '100.77',
  'Instagram hesap kimliği (IG User ID)': '17841400000000001',
  'Maksimum stok': '95',
  'Menşe ülke (ISO, 2 harf)': 'DE',
  'Minimum stok': '3',
  'Para birimi': 'USD',
  'Rotaya müşteri ekle — ara': 'ma',
  'Saat başlangıç': '09:10',
  'Saat bitiş': '18:20',
  Satış: '42.75',
  'Sevk saati (SS:DD)': '10:30',
  'Son kullanma (isteğe bağlı)': '2031-05-05',
  'Şoför TCKN': '10000000146',
  'T.C. Kimlik No': '10000000146',
  'T.C. kimlik no': '10000000146',
  'T.C. kimlik / vergi no': '10000000146',
  'Taşıyıcı VKN': '1234567890',
  'Telefon numarası kimliği (Phone number ID)': '100000000000001',
  'Vergi numarası': '10000000146',
  'e-Arşiv Fatura': 'ABD',
  'e-Fatura': 'ABC',
  'e-Müstahsil Makbuzu': 'ABH',
  'e-Serbest Meslek Makbuzu': 'ABG',
  'e-İhracat Faturası': 'ABE',
  'e-İrsaliye': 'ABF',
  IBAN: 'TR330006100519786457841326',
};
/**
 * Puts each entry second in a pair, the order that the rows of the form tests use too: '3' for
 * 'Minimum stok' becomes ['', '3'].
 */
const wantedEntries = Object.fromEntries(
  Object.entries(wanted).map(([label, entry]) => [label, ['', entry] as const]),
);

/**
 * The match is case-sensitive and wants a space before 'ekle', so 'Serbest satır' counts as an
 * addition while a bare 'Ekle' does not.
 */
const isAddition = ({ text, kind }: Piece) => kind === 'control' && / ekle\b|satır$/.test(text);
const isRecordToChoose = ({ text, kind }: Piece) => kind === 'control' && text.includes('‹');

/** Gives the form a line of each kind, if it has any, and tells what that has brought up. */
async function addLines({ choose }: MarkedApp): Promise<string[]> {
  const before = new Set(textsOf(shown()));
  for (const text of textsOf(shown().filter(isAddition))) {
    // Looked up again by its text on every turn, because an earlier addition may have redrawn the
    // screen. One that is no longer there is skipped.
    const addition = shown().find((piece) => piece.text === text);
    if (addition) await choose(addition, () => shown().find(isRecordToChoose));
  }
  return textsOf(worthNoting(shown())).filter((text) => !before.has(text));
}

/** Presses what saves the form, and says yes if that is asked about first. */
async function save(): Promise<void> {
  const label = saveLabelOf(openForm());
  const controls = shown().filter((piece) => canUse(piece) && !isOnEveryScreen(piece.text));
  // Takes the last control with the form's save label. If none has it, the last usable control
  // that doesn't belong to every screen is pressed instead.
  const button = controls.findLast(({ text }) => text === label) ?? controls.at(-1);
  const depth = sheets().length;
  if (button) await tap(button.element);
  // The form may itself lie in a sheet, so a question is recognised by the number of sheets
  // growing: from one to two, say. Without that growth, a 'Kaydet' on the screen is left alone.
  const answer = sheets().length > depth && shown().findLast(({ text }) => text === 'Kaydet');
  if (answer) await tap(answer.element);
}

/** Empties the texts, fills in again what the form can't do without, and saves it. */
async function saveEmptied(entries: ReadonlyMap<string, unknown>): Promise<void> {
  // A function, not a list, so that the fields are read afresh after the first save. Without an
  // open form it gives an empty list.
  const fields = () =>
    openForm()?.findAll(({ type, props }) => type === 'TextInput' && props.editable !== false) ?? [];
  for (const field of fields()) fireEvent.changeText(field, '');
  await save();
  const refusals = alerts();
  // A field is missing if its accessibility hint is among the alerts that the first save raised.
  // Only those get their earlier entry back, and without any there is no second save.
  const missing = fields().filter(({ props }) => refusals.includes(String(props.accessibilityHint)));
  for (const field of missing) fireEvent.changeText(field, entries.get(nameOf(field)) ?? '');
  if (missing.length > 0) await save();
}

/** Tells what the app sends, and what each entry has changed beside its own field. */
export async function tryForm(app: MarkedApp): Promise<string[]> {
  const changes: string[] = [];
  const form = openForm();
  // Decided before anything is typed, since filled-in fields would no longer show how the form was
  // opened.
  const isEdit = form !== undefined && holdRecord(fieldsOf(form));
  const noteChanges = (cause: string, texts: readonly string[]) => {
    if (texts.length > 0) changes.push(`  (${cause}: ${texts.slice(0, MOST_CHANGES).join(' | ')})`);
  };
  noteChanges('added', await addLines(app));
  // Texts that contain the label are left out, so that a field's own change isn't reported as a
  // side effect.
  const around = (label: string) => textsOf(shown()).filter((text) => !text.includes(label));
  const entries = await fillIn(wantedEntries, {
    mayStay: true,
    async watch(label, enter) {
      const before = new Set(around(label));
      await enter();
      await app.settle();
      noteChanges(
        readMarks(label),
        around(label).filter((text) => !before.has(text) && !isOnEveryScreen(text)),
      );
    },
  });
  app.nameEntries(entries);
  // A function, because the alerts must be read after the save beside it has finished. Equal
  // alerts are told once.
  const told = () => [...new Set(alerts().map(lineOf))].filter((text) => !isOnEveryScreen(text)).join(' | ');
  const lines = [`(filled in)${await app.after(save)} ${told()}`.trim(), ...changes];
  if (isEdit) lines.push(`(emptied)${await app.after(() => saveEmptied(entries))} ${told()}`.trim());
  // Drops this form's names, so that they don't carry over to whatever the app is used for next.
  app.nameEntries(new Map());
  return lines;
}
