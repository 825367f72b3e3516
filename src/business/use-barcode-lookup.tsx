import { useEffect, useRef, useState } from 'react';
import { describeError, type ProductRecord } from '@/data';
import { BarcodeScannerSheet, type ScanMessage } from '@/devices/barcode-scanner-sheet';
import { ScanRefusal, useScans } from '@/devices/use-scans';
import { goodsName } from '@/domain';
import { joinTexts, LinkRow, showAlert, useHoldSave } from '@/ui';
import {
  type BarcodeMatch,
  type BarcodeResolution,
  nameOfCode,
  readingsOf,
  resolveBarcode,
} from './barcode-resolution';

export type ProductPick = {
  product: ProductRecord;
  variantId: string;
  /** The unit that the scanned barcode stands for, such as a carton; without one it is the base unit. */
  unitId?: string | null;
  /** What else a scanned code tells. */
  lotCode?: string | null;
  serialNumber?: string | null;
  matchKind?: string | null;
};

/** The variant as a line names it: none for a product that has no others. */
export const variantOf = ({ product, variantId }: ProductPick) =>
  product.variants.length > 1 ? variantId : null;

/** Whether the barcode stands for another unit than the one that stock is kept in, such as a box. */
export const isOtherUnit = ({ product, unitId }: ProductPick) =>
  Boolean(unitId) && unitId !== product.baseUnitId;

/** The quantity of a line that goes by the base unit, and what its field says of it. */
export type PickedQuantity = { quantity: string; quantityHint?: string };

/** A line begins with one of what was picked. Of a box the user has to say how many are in it. */
export const pickedQuantity = (pick: ProductPick): PickedQuantity =>
  isOtherUnit(pick)
    ? { quantity: '', quantityHint: 'Barkod başka bir birimin; içindeki miktarı yazın.' }
    : { quantity: '1' };

/** What was found with the unit that the scanned barcode stands for. */
export function pickOf(
  { product, variantId, lotCode, serialNumber, matchKind }: Omit<ProductPick, 'unitId'>,
  code: string,
): ProductPick {
  const readings = readingsOf(code.trim());
  const barcodes = product.variants.flatMap((variant) => variant.barcodes);
  const unitId = barcodes.find(({ barcode }) => readings.has(barcode))?.unitId;
  return { product, variantId, unitId, lotCode, serialNumber, matchKind };
}

export type Refusal = Exclude<BarcodeResolution['kind'], 'found' | 'multiple'>;

const refusals: Record<Refusal, string> = {
  ambiguous: 'birden fazla kayıtla eşleşiyor. Yönetici veri bütünlüğünü kontrol etmeli.',
  archived: 'arşivlenmiş bir ürüne ait. İşleme alınamaz.',
  'not-found': 'için ürün bulunamadı.',
};

/** Why a code leads to no product. */
export const refusalText = (code: string, reason: Refusal) => `"${nameOfCode(code)}" ${refusals[reason]}`;

/** Asks which of several products a code means; the answer may be none. */
type Question = { matches: BarcodeMatch[]; answer: (match: BarcodeMatch | null) => void };

const passiveText = ({ product: { code, status } }: ProductPick) =>
  status === 'PASSIVE' ? `${code} pasif. Yine de seçildi.` : undefined;

/** Tells of a product that is out of use, where the pick has closed what would say so. */
export function warnOfPassive(pick: ProductPick): void {
  const text = passiveText(pick);
  if (text) showAlert('Pasif ürün', text);
}

/** Lets the user say which of several products a code means. */
function useMatchQuestion() {
  const [question, setQuestion] = useState<Question | null>(null);
  const ask = async (matches: BarcodeMatch[]) => {
    const match = await new Promise<BarcodeMatch | null>((answer) => setQuestion({ matches, answer }));
    setQuestion(null);
    return match;
  };
  const drop = () => question?.answer(null);
  return {
    ask,
    drop,
    question: question && {
      title: 'Eşleşen ürünler',
      choices: <Matches {...question} />,
      onClose: drop,
    },
  };
}

/** Scans a code and finds its product. The screen draws `sheet` and calls `open`; each opening gives one pick at most. */
export function useBarcodeLookup(onPick: (pick: ProductPick) => void) {
  const [visible, setVisible] = useState(false);
  const [busy, setBusy] = useState(false);
  const [message, setMessage] = useState<ScanMessage | null>(null);
  const { ask, drop, question } = useMatchQuestion();
  const opening = useRef<AbortController>(undefined);
  useEffect(() => () => opening.current?.abort(), []);

  const open = () => {
    opening.current = new AbortController();
    setMessage(null);
    setVisible(true);
  };
  const close = () => {
    opening.current?.abort();
    drop();
    setBusy(false);
    setVisible(false);
  };
  const take = (pick: ProductPick) => {
    close();
    onPick(pick);
    warnOfPassive(pick);
    return true;
  };
  const refuse = (text: string) => {
    setBusy(false);
    setMessage({ tone: 'error', text });
    return false;
  };

  /** Answers whether the scanner is done. */
  const onCode = async (code: string): Promise<boolean> => {
    const signal = opening.current?.signal;
    if (!signal || signal.aborted) return false;
    setBusy(true);
    setMessage(null);
    const resolution = await resolveBarcode(code, signal).catch((error: unknown) => ({
      kind: 'error' as const,
      text: describeError(error, 'Barkod aranamadı.'),
    }));
    if (signal.aborted) return false;

    switch (resolution.kind) {
      case 'found':
        return take(pickOf(resolution, code));
      case 'multiple': {
        setMessage({
          tone: 'warning',
          text: `"${nameOfCode(code)}" birden fazla ürünle eşleşti. Listeden seçin.`,
        });
        const match = await ask(resolution.matches);
        if (match) return take(pickOf(match, code));
        setBusy(false);
        return false;
      }
      case 'error':
        return refuse(resolution.text);
      default:
        return refuse(refusalText(code, resolution.kind));
    }
  };

  const sheet = (
    <BarcodeScannerSheet
      visible={visible}
      onClose={close}
      onCode={onCode}
      message={message}
      busy={busy}
      question={question}
    />
  );
  return { open, sheet };
}

/**
 * For a form that takes product after product, as `useScans` does: its save waits for them. Whoever draws no
 * `BarcodeScannerSheet` draws its `question` as a `ScanQuestionSheet`.
 */
export function useProductScans(take: (pick: ProductPick) => ScanMessage | Promise<ScanMessage>) {
  const { ask, question } = useMatchQuestion();
  const scans = useScans({
    async find(code) {
      const resolution = await resolveBarcode(code);
      if (resolution.kind === 'found') return pickOf(resolution, code);
      const match = resolution.kind === 'multiple' ? await ask(resolution.matches) : null;
      if (match) return pickOf(match, code);
      const reason = resolution.kind === 'multiple' ? 'not-found' : resolution.kind;
      throw new ScanRefusal({ tone: 'error', text: refusalText(code, reason) });
    },
    async take(pick) {
      const said = await take(pick);
      if (said.tone === 'error') throw new ScanRefusal(said, pick.product.name);
      const warning = passiveText(pick);
      return warning ? { tone: 'warning', text: joinTexts(said.text, warning) } : said;
    },
  });
  const { busy } = scans;
  const holdSave = useHoldSave();
  useEffect(() => (busy ? holdSave() : undefined), [busy, holdSave]);
  return { ...scans, question };
}

/** The products that a code may mean, of which the user chooses one. */
export const Matches = ({ matches, answer }: Question) =>
  matches.map((match) => {
    const { product, variantId } = match;
    const { code } = product;
    const name = goodsName(product, variantId);
    return (
      <LinkRow
        key={variantId}
        aria-label={`${code} ${name}`}
        title={`${code} — ${name}`}
        onPress={() => answer(match)}
      />
    );
  });
