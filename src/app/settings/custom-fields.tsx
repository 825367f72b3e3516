/*
 * Manages the extra fields that record forms can carry, for one kind of record at a time. The
 * chosen kind drives both the query and the sheet, so a new field is added to the kind on display.
 * The rows are sorted before they are shown, and the sorted list also yields the position offered
 * to the next field.
 */
import { useState } from 'react';
import { customFields, useQuery } from '@/data';
import { CUSTOM_FIELD_ENTITY_LABELS, CUSTOM_FIELD_TYPE_LABELS, type CustomFieldEntity } from '@/domain';
import { CustomFieldSheet } from '@/features/integrations/custom-field-sheet';
import { ChoiceChips, CrudScreen, Explanation, joinTexts, RecordCard } from '@/ui';

export default function CustomFieldsScreen() {
  const [entityType, setEntityType] = useState<CustomFieldEntity>('CURRENT_ACCOUNT');
  const query = useQuery(customFields.list(entityType));
  // Sorting works in place, so it is done on a copy; otherwise it would reorder the array that the
  // query holds.
  const fields = query.data && [...query.data].sort((a, b) => a.sortOrder - b.sortOrder);
  // Relies on the sort above, which puts the highest order last. With orders 10, 20 and 30 the
  // sheet is offered 40; with no fields the 0 leads to 10.
  const lastOrder = fields?.at(-1)?.sortOrder ?? 0;
  return (
    <CrudScreen
      query={{ ...query, data: fields }}
      header={
        <>
          <Explanation>
            Eklediğiniz alanlar ilgili kayıt formunda “Özel Alanlar” bölümünde görünür. Alanı silmek girilmiş
            değerleri silmez, yalnız formdan kaldırır.
          </Explanation>
          <ChoiceChips
            label="Kayıt türü"
            labels={CUSTOM_FIELD_ENTITY_LABELS}
            value={entityType}
            onChange={setEntityType}
          />
        </>
      }
      empty={{
        title: 'Alan yok',
        description: 'ör. “Sektör”, “Bölge temsilcisi”, “Sözleşme kanalı” gibi alanlar ekleyin.',
      }}
      addLabel="Alan ekle"
      canEdit
      deletion={({ id, label }) => ({
        title: 'Alan silinsin mi?',
        description: `“${label}” formlardan kaldırılır.`,
        action: () => customFields.remove(id),
        fallback: 'Alan silinemedi.',
      })}
      sheet={(field, onClose) => (
        <CustomFieldSheet
          entityType={entityType}
          field={field}
          nextOrder={lastOrder + 10}
          onClose={onClose}
        />
      )}
      testID="custom-fields"
    >
      {({ label, key, fieldType, options, isRequired, sortOrder }, actions) => (
        <RecordCard
          title={`${sortOrder}. ${label}${isRequired ? ' *' : ''}`}
          name={label}
          lines={[
            joinTexts(
              CUSTOM_FIELD_TYPE_LABELS[fieldType],
              key,
              fieldType === 'SELECT' && options?.join(', '),
            ),
          ]}
          actions={actions}
        />
      )}
    </CrudScreen>
  );
}
