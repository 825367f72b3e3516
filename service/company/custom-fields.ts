import type { z } from 'zod';
import type { createCustomFieldDefinitionRequestSchema, SetCustomFieldValueRequest } from '@/domain';
import { paginationQuerySchema } from '@/domain/core/common';
import { isCalendarDay } from '@/lib';
import { invalid } from '../http';
import { resource } from '../resource';

export type CustomField = z.output<typeof createCustomFieldDefinitionRequestSchema>;

type Value = SetCustomFieldValueRequest['value'];

/** A value as the field keeps it. Numbers and dates may come as text; null clears the field. */
export function readCustomValue({ label, fieldType, options = [] }: CustomField, value: Value): Value {
  if (value === null || value === '') return null;
  const text = String(value).trim();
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

const querySchema = paginationQuerySchema.extend({ entityType: paginationQuerySchema.shape.search });

export const customFieldRoutes = resource('custom-fields', {
  collection: ({ customFields }) => customFields,
  view: (field) => field,
  can: {},
  query: querySchema,
  paged: false,
  sortBy: ({ sortOrder }) => sortOrder,
});
