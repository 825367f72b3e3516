import { plainLetters, turkishLowerCase } from '@/lib';
import { labelled } from '../core/common/open-table';
import { coercedWholeNumber, id, partialOf, schema } from '../core/common/schema';
import { requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** A SELECT field offers the options of its definition. */
export const CUSTOM_FIELD_TYPES = ['TEXT', 'NUMBER', 'DATE', 'BOOLEAN', 'SELECT'] as const;
export type CustomFieldType = (typeof CUSTOM_FIELD_TYPES)[number];
export const customFieldTypeSchema = schema(() => z.enum(CUSTOM_FIELD_TYPES));

export const CUSTOM_FIELD_TYPE_LABELS = labelled<CustomFieldType>({
  TEXT: 'Metin',
  NUMBER: 'Sayı',
  DATE: 'Tarih',
  BOOLEAN: 'Evet / Hayır',
  SELECT: 'Seçim listesi',
});

/** The types of record that take further fields. */
export const CUSTOM_FIELD_ENTITY_LABELS = { CURRENT_ACCOUNT: 'Cari kartlar', CONTRACT: 'Sözleşmeler' };
export type CustomFieldEntity = keyof typeof CUSTOM_FIELD_ENTITY_LABELS;

/** The key that is proposed for a field of this name: "Sözleşme kanalı" is "sozlesme_kanali". */
export const customFieldKey = (label: string) =>
  plainLetters(turkishLowerCase(label))
    .replace(/[^a-z0-9]+/g, '_')
    .replace(/^_|_$/g, '')
    .slice(0, 60);

/** A field that the company adds to a type of record; the records hold values by its id. */
export const createCustomFieldDefinitionRequestSchema = schema(() =>
  z.object({
    /** The type of record, a `CustomFieldEntity`. */
    entityType: requiredText(40).default('CURRENT_ACCOUNT'),
    key: z
      .string()
      .trim()
      .min(1)
      .max(60)
      .regex(
        /^[a-z][a-zA-Z0-9_]*$/,
        'Alan anahtarı küçük harfle başlamalı, yalnızca harf/rakam/alt çizgi içermelidir.',
      ),
    label: requiredText(150),
    fieldType: customFieldTypeSchema,
    options: z.array(z.string().trim().min(1)).optional(),
    isRequired: z.boolean().default(false),
    sortOrder: coercedWholeNumber().default(0),
  }),
);
export type CreateCustomFieldDefinitionRequest = z.input<typeof createCustomFieldDefinitionRequestSchema>;

export const updateCustomFieldDefinitionRequestSchema = schema(() =>
  partialOf(createCustomFieldDefinitionRequestSchema.omit({ entityType: true })),
);
export type UpdateCustomFieldDefinitionRequest = z.input<typeof updateCustomFieldDefinitionRequestSchema>;

export const setCustomFieldValueRequestSchema = schema(() =>
  z.object({
    fieldDefinitionId: id(),
    /** Null clears the stored value. */
    value: z.union([z.string(), z.number(), z.boolean(), z.null()]),
  }),
);
export type SetCustomFieldValueRequest = z.input<typeof setCustomFieldValueRequestSchema>;

export const setCurrentAccountCustomFieldsRequestSchema = schema(() =>
  z.array(setCustomFieldValueRequestSchema),
);
export type SetCurrentAccountCustomFieldsRequest = z.input<typeof setCurrentAccountCustomFieldsRequestSchema>;
