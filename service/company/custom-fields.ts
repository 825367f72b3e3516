/*
 * Defines the extra fields that a company adds to its records and reads the values entered in
 * them. The routes keep the definitions, while readCustomValue checks a value against one
 * definition and returns it or throws. The event at the end creates two contract fields for the
 * sample company.
 */
import { z } from 'zod';
import {
  AppError,
  createCustomFieldDefinitionRequestSchema,
  type SetCustomFieldValueRequest,
  updateCustomFieldDefinitionRequestSchema,
} from '@/domain';
import { paginationQuerySchema } from '@/domain/core/common';
import { isCalendarDay } from '@/lib';
import type { HistoryEvent } from '../history';
import { invalid } from '../http';
import { resource } from '../resource';

export type CustomField = z.output<typeof createCustomFieldDefinitionRequestSchema>;

type Value = SetCustomFieldValueRequest['value'];

/** A value as the field keeps it. Numbers and dates may come as text; null clears the field. */
export function readCustomValue({ label, fieldType, options = [] }: CustomField, value: Value): Value {
  // Clearing comes before the checks, so null passes for every type. isRequired isn't looked at
  // here.
  if (value === null || value === '') return null;
  const text = String(value).trim();
  // All the checks are worked out, then the one for the field's type is picked. For NUMBER, " 42 "
  // gives 42 and "12,5" is refused; blank text needs its own test because Number('') is 0. BOOLEAN
  // takes a real boolean, not the text "true". SELECT without options accepts nothing.
  const fits = {
    TEXT: true,
    NUMBER: text !== '' && Number.isFinite(Number(text)),
    DATE: isCalendarDay(text),
    BOOLEAN: typeof value === 'boolean',
    SELECT: options.includes(text),
  };
  if (!fits[fieldType]) throw invalid(`${label}: değer okunamadı.`);
  return fieldType === 'NUMBER' ? Number(text) : value;
}

const querySchema = paginationQuerySchema.extend({ entityType: z.string().optional() });

export const customFieldRoutes = resource('custom-fields', {
  collection: ({ customFields }) => customFields,
  view: (field) => field,
  can: { write: 'currentAccount.manageCustomFields' },
  query: querySchema,
  paged: false,
  sortBy: ({ sortOrder }) => sortOrder,
  create({ records, body }) {
    const field = body(createCustomFieldDefinitionRequestSchema);
    // A key has to be unique only within its entity type, so two types may each have a field with
    // the same key.
    const isTaken = records.customFields
      .with('key', field.key)
      .some(({ entityType }) => entityType === field.entityType);
    if (isTaken) throw new AppError('ALREADY_EXISTS', `"${field.key}" başka bir alanda kullanılıyor.`, 409);
    return field;
  },
  update: updateCustomFieldDefinitionRequestSchema,
  // What the records hold in it stays with them.
  deletable: () => true,
});

export const addContractFields: HistoryEvent = {
  daysAgo: 200,
  apply({ customFields }) {
    // Spread first in both fields below, so the isRequired: true of the first one wins over the
    // false here.
    const shared = { entityType: 'CONTRACT', isRequired: false };
    customFields.create({
      ...shared,
      key: 'sozlesme_kanali',
      label: 'Sözleşme kanalı',
      fieldType: 'SELECT',
      options: ['Mağaza', 'Fuar', 'Bayi', 'Web sitesi'],
      isRequired: true,
      sortOrder: 10,
    });
    customFields.create({
      ...shared,
      key: 'teslim_ve_montaj_sartlari',
      label: 'Teslim ve montaj şartları (kat, asansör ve taşıma bilgileriyle)',
      fieldType: 'TEXT',
      sortOrder: 20,
    });
  },
};
