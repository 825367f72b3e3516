/*
 * Holds a form of several new product cards and sends the named ones in one request. The rows keep
 * what is typed as texts; toRequest adds type, unit and tax rate, and withoutRefusal turns an
 * answer with wrong rows into a thrown error. After a save the sent cards leave the form, and
 * blank ones fill it up to three.
 */
import { useState } from 'react';
import { bindLines, type Keyed, newLineKey, type UpdateLines } from '@/business/lines/lines';
import { useStockLookups, usualUnitOf } from '@/business/use-stock-lookups';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { ApiRequestError } from '@/data';
import { type QuickStockRequest, quickStockRequestSchema } from '@/domain';
import { useForm } from '@/ui';
import { type QuickStockResult, quickStock } from './stock/stock-api';

type NewCard = Keyed & {
  isService: boolean;
  name: string;
  code: string;
  barcode: string;
  /** Empty for the usual unit. */
  baseUnitId: string;
  salePrice: string;
  purchasePrice: string;
  openingQuantity: string;
};

const blankCard: Omit<NewCard, 'key'> = {
  isService: false,
  name: '',
  code: '',
  barcode: '',
  baseUnitId: '',
  salePrice: '',
  purchasePrice: '',
  openingQuantity: '',
};

/**
 * Their number is also the least number of rows that the form goes back to after a save or once
 * all cards are removed.
 */
const FIRST_KEYS = ['first', 'second', 'third'];
const firstCards: readonly NewCard[] = FIRST_KEYS.map((key) => ({ ...blankCard, key }));

export const newCard = (): NewCard => ({ ...blankCard, key: newLineKey() });

/** The request leaves out cards without a name, whatever else they hold. */
export const isNameless = ({ name }: NewCard) => name.trim() === '';

/** Opens several product cards at once with what there is of them, all or none. */
export function useQuickStock() {
  const lookups = useStockLookups();
  const { units = [], taxRates } = lookups;
  const warehouses = useWarehouseChoices();
  const [opened, setOpened] = useState<QuickStockResult>();

  // An empty or unknown baseUnitId gives the usual unit, and an empty text as long as no units are
  // there to choose from.
  const unitIdOf = ({ baseUnitId }: NewCard) =>
    (units.find(({ id }) => id === baseUnitId) ?? usualUnitOf(units))?.id ?? '';
  const taxRateId = taxRates?.find(({ isDefault }) => isDefault)?.id;

  const form = useForm({
    initialValues: { warehouseId: warehouses.usualId, rows: firstCards },
    choices: { warehouseId: warehouses.options },
    schema: quickStockRequestSchema,
    toRequest: ({ warehouseId, rows }): QuickStockRequest => ({
      warehouseId,
      rows: rows
        .filter((card) => !isNameless(card))
        .map((card) => {
          // Taken out of the texts because isService is sent as type, and because a service must
          // not send an opening quantity that was typed before the card was switched.
          const { isService, openingQuantity, ...texts } = card;
          return {
            ...texts,
            type: isService ? 'SERVICE' : 'STOCKED',
            baseUnitId: unitIdOf(card),
            taxRateId,
            openingQuantity: isService ? undefined : openingQuantity,
          };
        }),
    }),
    submit: async (request) => withoutRefusal(await quickStock(request)),
    success: openedText,
    fallback: 'Kartlar açılamadı.',
  });
  const { rows } = form.values;
  const lines = bindLines(form, 'rows');
  // Changing the rows also takes away the text about the last save. Save itself uses
  // lines.updateLines instead, as this one would clear that text right after it was set.
  const updateLines: UpdateLines<NewCard> = (change) => {
    setOpened(undefined);
    lines.updateLines((latest) => {
      const cards = change(latest);
      return cards.length > 0 ? cards : FIRST_KEYS.map(newCard);
    });
  };

  return {
    lookups,
    warehouses,
    unitIdOf,
    form: {
      ...form,
      dirty: rows.some(({ key: _, ...card }) => JSON.stringify(card) !== JSON.stringify(blankCard)),
      async save() {
        const answer = await form.save();
        if (!answer) return undefined;
        setOpened(answer.saved);
        // These rows are the ones of the render that started the save. A card added since then
        // isn't among them, so its key keeps it in the form.
        const saved = rows.filter((card) => !isNameless(card));
        // What has been typed meanwhile, or has no name yet, stays.
        lines.updateLines((latest) => {
          const left = latest.filter(({ key }) => saved.every((card) => card.key !== key));
          // With one card left, slice(1) makes two blank ones; with three or more left, it makes
          // none.
          return [...left, ...FIRST_KEYS.slice(left.length).map(newCard)];
        });
        return answer;
      },
    },
    lines: { ...lines, updateLines },
    /** How many cards would be opened. */
    count: rows.filter((card) => !isNameless(card)).length,
    /** What the last save has opened, until the user goes on. */
    opened: opened && openedText(opened),
  };
}

/**
 * Two cards without an opening movement read "2 kart açıldı."; a movement number is added before
 * the full stop.
 */
const openedText = ({ created, openingMovementNumber }: QuickStockResult) =>
  `${created} kart açıldı${openingMovementNumber ? ` · devir fişi ${openingMovementNumber}` : ''}.`;

/** The service names the wrong cards in an answer, not in a refusal. */
function withoutRefusal(result: QuickStockResult): QuickStockResult {
  if (result.ok) return result;
  const fieldErrors = result.rows.flatMap(({ index, ok, error }) =>
    ok ? [] : [{ field: `rows.${index}.name`, message: error ?? 'Kart açılamadı.' }],
  );
  // Thrown within submit, so that an answer with wrong rows never counts as a save and the cards
  // stay in the form.
  throw new ApiRequestError(
    'Bazı satırlarda hata var; düzeltip tekrar deneyin.',
    422,
    'VALIDATION_FAILED',
    undefined,
    fieldErrors,
  );
}
