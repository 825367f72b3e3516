import { type ReactNode, useState } from 'react';
import { Button } from '@/design-system';
import { BottomSheet } from './bottom-sheet';

type FilterField<Value> = { value: Value | null; onChange: (value: Value | null) => void };

export type FilterSheetProps<Filters extends object> = {
  title?: string;
  /** Those in force. A filter that is absent lets everything through. */
  filters: Filters;
  onApply: (filters: Filters) => void;
  onClear: () => void;
  onClose: () => void;
  clearLabel?: string;
  /** Draws the controls; `field` binds one to the filter of this name. */
  children: (
    field: <Name extends keyof Filters & string>(name: Name) => FilterField<NonNullable<Filters[Name]>>,
  ) => ReactNode;
};

/** Chooses the filters of a list, which hold once they are applied. */
export function FilterSheet<Filters extends object>({
  title = 'Filtreler',
  filters,
  onApply,
  onClear,
  onClose,
  clearLabel = 'Filtreleri temizle',
  children,
}: FilterSheetProps<Filters>) {
  const [draft, setDraft] = useState(filters);
  const closeAfter = (work: () => void) => () => {
    work();
    onClose();
  };
  return (
    <BottomSheet
      visible
      title={title}
      onClose={onClose}
      footer={
        <>
          <Button label="Uygula" onPress={closeAfter(() => onApply(draft))} />
          <Button label={clearLabel} variant="secondary" onPress={closeAfter(onClear)} />
        </>
      }
    >
      {children((name) => ({
        value: draft[name] ?? null,
        onChange: (value) => setDraft((last) => ({ ...last, [name]: value || undefined })),
      }))}
    </BottomSheet>
  );
}

/** How many filters are in force. */
export const countFilters = (filters: object) =>
  Object.values(filters).filter((value) => value !== undefined).length;
