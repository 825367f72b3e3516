import { useState } from 'react';
import { pageOf, useQuery } from '@/data';
import {
  BottomSheet,
  LinkRow,
  LoadingSkeleton,
  Muted,
  Notice,
  PickerButton,
  SearchField,
  SheetList,
  useDebounced,
} from '@/ui';
import { type BomSummary, productionApi } from './production-api';

type RecipeFieldProps = {
  value: BomSummary | null;
  onChange: (recipe: BomSummary) => void;
  error?: string | null;
};

/** Picks the recipe of an order among those in use. There may be hundreds, so the service searches them. */
export function RecipeField({ value, onChange, error }: RecipeFieldProps) {
  const [open, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  const settledSearch = useDebounced(search.trim(), 300);
  const recipes = useQuery(pageOf(productionApi.boms(settledSearch)));
  const found = recipes.data?.items;

  return (
    <>
      <PickerButton
        label="Reçete"
        required
        valueLabel={value ? `${value.product.name} — ${value.name}` : undefined}
        placeholder="Seçin"
        error={error}
        onPress={() => setOpen(true)}
      />
      {!settledSearch && found?.length === 0 && (
        <Notice>Reçeteler web veya masaüstü uygulamasından tanımlanır.</Notice>
      )}
      <BottomSheet visible={open} title="Reçete" onClose={() => setOpen(false)} scroll={false}>
        <SearchField
          autoFocus
          label="Reçete ara"
          placeholder="Reçete adı, mamul kodu veya adı"
          value={search}
          onChange={setSearch}
        />
        {recipes.error && <Notice tone="error">{recipes.error}</Notice>}
        <SheetList
          items={found}
          empty={recipes.loading ? <LoadingSkeleton rows={3} /> : found && <Muted>Eşleşen reçete yok.</Muted>}
        >
          {(recipe) => (
            <LinkRow
              title={recipe.product.name}
              subtitle={recipe.name}
              onPress={() => {
                onChange(recipe);
                setOpen(false);
              }}
            />
          )}
        </SheetList>
      </BottomSheet>
    </>
  );
}
