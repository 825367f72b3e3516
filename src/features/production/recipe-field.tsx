/*
 * Wraps the searchable picker around productionApi.boms, so that only active recipes are offered
 * and the search text goes into the query. The caller holds the choice: onChange hands over the
 * whole summary, not just its id, and it comes back as value.
 */
import { SearchedField } from '@/business/searched-field';
import { pageOf } from '@/data';
import { type BomSummary, productionApi } from './production-api';

type RecipeFieldProps = {
  value: BomSummary | null;
  onChange: (recipe: BomSummary) => void;
  error?: string | null;
};

/** Picks the recipe of an order among those in use. */
export const RecipeField = ({ value, onChange, error }: RecipeFieldProps) => (
  <SearchedField
    label="Reçete"
    required
    valueLabel={value ? `${value.product.name} — ${value.name}` : undefined}
    placeholder="Seçin"
    error={error}
    searchLabel="Reçete ara"
    searchPlaceholder="Reçete adı, mamul kodu veya adı"
    find={(search) => pageOf(productionApi.boms(search))}
    notFound="Eşleşen reçete yok."
    none="Henüz reçete yok. Reçeteler ekranında ekleyin."
    textsOf={({ product, name }) => ({ title: product.name, subtitle: name })}
    onChoose={onChange}
  />
);
