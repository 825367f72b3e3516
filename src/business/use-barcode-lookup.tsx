import { type ReactNode, useEffect, useRef, useState } from 'react';
import { describeError, type ProductRecord } from '@/data';
import { BarcodeScannerSheet, type ScanMessage } from '@/devices/barcode-scanner-sheet';
import { joinTexts, LinkRow, showAlert } from '@/ui';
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

/** Stands at the quantity of such a pick where lines go by the base unit. */
export const OTHER_UNIT_HINT = 'Barkod başka bir birimin; içindeki miktarı yazın.';

/** What was found with the unit that the scanned barcode stands for. */
export function pickOf(match: BarcodeMatch, code: string): ProductPick {
  const readings = readingsOf(code.trim());
  const barcodes = match.product.variants.flatMap((variant) => variant.barcodes);
  return { ...match, unitId: barcodes.find(({ barcode }) => readings.has(barcode))?.unitId };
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

/** For a screen on which code after code is scanned. The scanner stays open, and says what came of the last one. */
type ScanSeries = {
  /** Acts on a code that the screen knows by itself; null for one to look up. */
  takeKnown?: (code: string) => ScanMessage | null;
  /** Acts on a product that was looked up. */
  take: (pick: ProductPick) => Promise<ScanMessage>;
  /** Stays under the scanner, and may say something in it. */
  footer?: (say: (message: ScanMessage) => void) => ReactNode;
};

/**
 * Scans a code and finds its product. The screen draws `sheet` and calls `open`; each opening gives
 * one pick at most, or with a `ScanSeries` as many as the user scans.
 */
export function useBarcodeLookup(
  onPick: ((pick: ProductPick) => void) | ScanSeries,
  onFail?: (code: string, reason: Refusal | 'error') => void,
) {
  const series = typeof onPick === 'function' ? null : onPick;
  const [visible, setVisible] = useState(false);
  const [busy, setBusy] = useState(false);
  const [message, setMessage] = useState<ScanMessage | null>(null);
  const [question, setQuestion] = useState<Question | null>(null);
  const opening = useRef<AbortController>(undefined);
  useEffect(() => () => opening.current?.abort(), []);

  const open = () => {
    opening.current = new AbortController();
    setMessage(null);
    setVisible(true);
  };
  const close = () => {
    opening.current?.abort();
    question?.answer(null);
    setBusy(false);
    setVisible(false);
  };
  /** Answers whether the scanner is done. */
  const take = async (match: BarcodeMatch, code: string, passive = false): Promise<boolean> => {
    const pick = pickOf(match, code);
    const warning = passive && `${pick.product.code} pasif. Yine de seçildi.`;
    if (typeof onPick === 'function') {
      close();
      onPick(pick);
      if (warning) showAlert('Pasif ürün', warning);
      return true;
    }
    // An alert would take the keys of the next scan.
    const said = await onPick.take(pick);
    setMessage(
      warning && said.tone !== 'error' ? { tone: 'warning', text: joinTexts(said.text, warning) } : said,
    );
    setBusy(false);
    return false;
  };
  const ask = async (matches: BarcodeMatch[]) => {
    const match = await new Promise<BarcodeMatch | null>((answer) => setQuestion({ matches, answer }));
    setQuestion(null);
    return match;
  };

  const onCode = async (code: string): Promise<boolean> => {
    const signal = opening.current?.signal;
    if (!signal || signal.aborted) return false;
    const known = series?.takeKnown?.(code);
    if (known) {
      setMessage(known);
      return false;
    }
    const refuse = (text: string, reason: Refusal | 'error') => {
      setBusy(false);
      setMessage({ tone: 'error', text });
      onFail?.(code, reason);
      return false;
    };

    setBusy(true);
    setMessage(null);
    const resolution = await resolveBarcode(code, signal).catch((error: unknown) => ({
      kind: 'error' as const,
      text: describeError(error, 'Barkod aranamadı.'),
    }));
    if (signal.aborted) return false;

    switch (resolution.kind) {
      case 'found': {
        const { kind: _, passive, ...pick } = resolution;
        return take(pick, code, passive);
      }
      case 'multiple': {
        setMessage({ tone: 'warning', text: `"${code}" birden fazla ürünle eşleşti. Listeden seçin.` });
        const match = await ask(resolution.matches);
        if (match) return take(match, code);
        setBusy(false);
        return false;
      }
      case 'error':
        return refuse(resolution.text, 'error');
      default:
        return refuse(refusalText(code, resolution.kind), resolution.kind);
    }
  };

  const sheet = (
    <BarcodeScannerSheet
      visible={visible}
      onClose={close}
      onCode={onCode}
      message={message}
      busy={busy}
      question={
        question && {
          title: 'Eşleşen ürünler',
          choices: <Matches {...question} />,
          onClose: () => question.answer(null),
        }
      }
      footer={series?.footer?.(setMessage)}
    />
  );
  return { open, sheet };
}

/** The products that a code may mean, of which the user chooses one. */
export const Matches = ({ matches, answer }: Question) =>
  matches.map((match) => {
    const { id, code, name } = match.product;
    return (
      <LinkRow
        key={id}
        aria-label={`${code} ${name}`}
        title={`${code} — ${name}`}
        onPress={() => answer(match)}
      />
    );
  });
