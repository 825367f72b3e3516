/*
 * Gives documents and cards their numbers and lets a company set how document numbers look. Each
 * document type has one stored setting with a prefix, a padding and the last value used;
 * nextNumber only looks ahead, while takeNumber also moves the counter on. Card codes have no
 * counter and are derived from the cards that exist.
 */
import {
  DOCUMENT_NUMBER_TYPES,
  type DocumentNumberEntityType,
  type DocumentNumberingSetting,
  documentNumberEntityTypeSchema,
  updateDocumentNumberingRequestSchema,
} from '@/domain';
import { checked } from '../http';
import type { CompanyRecords } from '../records';
import { get, put, requireMember } from '../route';
import { Collection, type Stored } from '../store';

export function createNumbering() {
  const numbering = new Collection<DocumentNumberingSetting>();
  for (const { entityType, label, defaultPrefix, defaultPadding } of DOCUMENT_NUMBER_TYPES) {
    // currentValue is the last number given out, so 0 makes the first one 1.
    numbering.create({ entityType, label, prefix: defaultPrefix, padding: defaultPadding, currentValue: 0 });
  }
  return numbering;
}

function settingOf({ numbering }: CompanyRecords, type: DocumentNumberEntityType) {
  const setting = numbering.all().find(({ entityType }) => entityType === type);
  // Every type in DOCUMENT_NUMBER_TYPES gets a setting at creation, so this is thrown only for a
  // type outside that list.
  if (!setting) throw new Error(`Records of the type ${type} have no numbers.`);
  return setting;
}

/** The number that the next record of this type gets. */
export function nextNumber(records: CompanyRecords, type: DocumentNumberEntityType): string {
  const { prefix, padding, currentValue } = settingOf(records, type);
  // The padding is a least width: with 4, a current value of 41 gives "0042", and 12345 gives
  // "12346" uncut.
  return prefix + String(currentValue + 1).padStart(padding, '0');
}

/** The code after the highest one of the cards that begins so, such as "DMR0010" after "DMR0009". */
export function nextCode(cards: { all(): { code: string }[] }, prefix: string): string {
  // A code with another prefix counts as 0 and one with other text after the prefix becomes NaN,
  // which the filter drops. For "DMR", the codes DMR0009, ABC0100 and DMRX give 9, 0 and NaN, so
  // the next is DMR0010; without cards it is DMR0001.
  const numbers = cards.all().map(({ code }) => Number(code.startsWith(prefix) && code.slice(prefix.length)));
  return prefix + String(Math.max(0, ...numbers.filter(Number.isInteger)) + 1).padStart(4, '0');
}

/**
 * Reads the number first and moves the counter after. Nothing is awaited in between, so two
 * requests can't take the same number.
 */
export function takeNumber(records: CompanyRecords, type: DocumentNumberEntityType): string {
  const number = nextNumber(records, type);
  const { id, currentValue } = settingOf(records, type);
  records.numbering.update(id, { currentValue: currentValue + 1 });
  return number;
}

/** The next number of records that are never deleted, such as "GP000012" after eleven of them. */
export const nextInTurn = (records: { all(): unknown[] }, prefix: string) =>
  prefix + String(records.all().length + 1).padStart(6, '0');

const view = ({ entityType, label, prefix, padding, currentValue }: Stored<DocumentNumberingSetting>) => ({
  entityType,
  label,
  prefix,
  padding,
  currentValue,
});

export const numberingRoutes = [
  get('customization/document-numbering', requireMember(), ({ records }) =>
    records.numbering.all().map(view),
  ),
  put(
    'customization/document-numbering/:entityType',
    requireMember('settings.update'),
    ({ records, param, body }) => {
      // The type comes from the address as free text, so it is checked against the schema before
      // the lookup.
      const { id } = settingOf(records, checked(documentNumberEntityTypeSchema, param('entityType')));
      return view(records.numbering.update(id, body(updateDocumentNumberingRequestSchema)));
    },
  ),
];
