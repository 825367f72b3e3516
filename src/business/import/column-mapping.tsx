import { useState } from 'react';
import { type Labels, ListGroup, ListItem, labelOptions, Notice, OptionSheet } from '@/ui';

const NO_COLUMN = '— Eşleştirilmedi —';

export type Mapping<Field extends string> = Partial<Record<Field, string | null>>;

type ColumnMappingProps<Field extends string> = {
  /** What can be filled from the file, by name. */
  labels: Labels<Field>;
  /** Fields that need a column. */
  required?: readonly NoInfer<Field>[];
  /** The file's columns. */
  columns: readonly string[];
  /** The column that each field takes its values from. */
  mapping: Mapping<NoInfer<Field>>;
  onChange: (mapping: Mapping<NoInfer<Field>>) => void;
};

/** The second step of an import: which column of the file fills which field. */
export function ColumnMapping<Field extends string>({
  labels,
  required = [],
  columns,
  mapping,
  onChange,
}: ColumnMappingProps<Field>) {
  const [open, setOpen] = useState<Field>();
  const named = columns.filter((column) => column.trim());
  const options = [NO_COLUMN, ...named].map((column) => ({
    value: column === NO_COLUMN ? '' : column,
    label: column,
  }));
  return (
    <>
      {named.length < columns.length && (
        <Notice tone="warning">
          Bazı sütunların adı yok. Dosyanın ilk satırında sütun adları durmalı: üstlerinde başka bir yazı
          varsa silip dosyayı yeniden seçin.
        </Notice>
      )}
      <ListGroup iconInset={false}>
        {labelOptions(labels).map(({ value: field, label }) => (
          <ListItem
            key={field}
            title={required.includes(field) ? `${label} *` : label}
            subtitle={mapping[field] || NO_COLUMN}
            onPress={() => setOpen(field)}
          />
        ))}
      </ListGroup>
      {open && (
        <OptionSheet
          visible
          title={`${labels[open]} — Sütun Seçin`}
          options={options}
          selected={mapping[open] ?? ''}
          onClose={() => setOpen(undefined)}
          onSelect={(column) => {
            onChange({ ...mapping, [open]: column || null });
            setOpen(undefined);
          }}
        />
      )}
    </>
  );
}
