/*
 * The sheet that turns a trade document into an e-document of a chosen type. One form holds the
 * fields of all types at once, and the chosen type decides which of them are shown. On saving,
 * `toRequest` drops the blocks and rates that do not belong to that type, the request is created,
 * and the screen below is told before the sheet closes.
 */
import { useState } from 'react';
import type { TradeDocument } from '@/data';
import {
  type CreateEDocumentRequest,
  createEDocumentRequestSchema,
  type DecimalString,
  EDOCUMENT_TYPE_LABELS,
  type EDocumentType,
  INCOTERMS,
  type Incoterm,
  WITHHOLDING_CODES,
} from '@/domain';
import { FormSheet, Muted, PickerField, RateField, useForm } from '@/ui';
import { DespatchFields, despatchNow } from './despatch-fields';
import { eDocumentApi } from './e-document-api';
import { EMPTY_EXPORT, ExportFields } from './export-fields';

/**
 * Typed as a full record, so a new document type does not compile until it has an explanation
 * here.
 */
const EXPLANATIONS: Record<EDocumentType, string> = {
  EFATURA:
    'Alıcı e-Fatura mükellefiyse. Ticari fatura alıcı tarafından 8 gün içinde kabul/red edilebilir; temel fatura reddedilemez.',
  EARSIV:
    'Alıcı e-Fatura mükellefi değilse (şahıs, nihai tüketici). VKN/TCKN yoksa nihai tüketici kimliği kullanılır.',
  EIHRACAT:
    'Yurt dışı satış: alıcı Gümrük ve Ticaret Bakanlığı, gerçek alıcı yabancı firma; KDV istisnası (301).',
  EIRSALIYE: 'Malın sevkiyle birlikte düzenlenir; şoför (TCKN) veya taşıyıcı firma (VKN) bilgisi zorunludur.',
  ESMM: 'Serbest meslek erbabının makbuzu; gelir vergisi stopajı (varsayılan %20) ödenecek tutardan düşülür.',
  EMUSTAHSIL: 'Çiftçiden alım; makbuzu alıcı düzenler, stopaj (varsayılan %2) düşülür, KDV yoktur.',
};

/**
 * The keys are what the request carries, and `Values` derives its allowed profiles from them.
 */
const PROFILE_LABELS = { TICARIFATURA: 'Ticari fatura (kabul/red)', TEMELFATURA: 'Temel fatura' } as const;

const SEND_TYPE_LABELS = {
  ELEKTRONIK: 'Elektronik (e-posta/SMS)',
  KAGIT: 'Kâğıt (çıktı verilecek)',
} as const;

/** The income tax, in percent, that is withheld from a receipt where nothing else is entered. */
const USUAL_INCOME_WITHHOLDING: Partial<Record<EDocumentType, string>> = { ESMM: '20', EMUSTAHSIL: '2' };

/**
 * Everything the sheet can hold, whatever the type, so switching back and forth loses no input.
 */
type Values = {
  type: EDocumentType;
  profile: keyof typeof PROFILE_LABELS;
  sendType: keyof typeof SEND_TYPE_LABELS;
  /**
   * Empty while no code is chosen; the request then leaves it out.
   */
  withholdingCode: string;
  /**
   * Empty means that the usual rate was not overridden.
   */
  incomeWithholdingRate: DecimalString;
  incoterms: Incoterm;
  export: typeof EMPTY_EXPORT;
  despatch: ReturnType<typeof despatchNow>;
};

/**
 * Starts with the first type on offer, except that e-invoice gives way to e-archive: a list
 * starting with EFATURA opens on EARSIV, one starting with EIRSALIYE opens on EIRSALIYE. An empty
 * list also gives EARSIV.
 */
const firstValues = ([first = 'EARSIV']: readonly EDocumentType[]): Values => ({
  // Most buyers are not registered for e-invoices.
  type: first === 'EFATURA' ? 'EARSIV' : first,
  profile: 'TICARIFATURA',
  sendType: 'ELEKTRONIK',
  withholdingCode: '',
  incomeWithholdingRate: '',
  incoterms: 'FOB',
  export: EMPTY_EXPORT,
  despatch: despatchNow(),
});

type CreateSheetProps = {
  document: TradeDocument;
  /** The types that can be made from the document. */
  types: readonly EDocumentType[];
  /** The sheet closes after it, when the screen below knows of the new e-document. */
  onCreated: () => Promise<void>;
  onClose: () => void;
};

/** Makes an e-document from a posted trade document. */
export function CreateSheet({ document, types, onCreated, onClose }: CreateSheetProps) {
  const { documentNumber, withholdingRate } = document;
  // Computed once when the sheet opens. The despatch defaults come from `despatchNow`, and calling
  // it on each render would keep producing new starting values.
  const [initialValues] = useState(() => firstValues(types));
  const form = useForm({
    initialValues,
    schema: createEDocumentRequestSchema,
    // The document is passed in beside the values because its id and its withholding rate also
    // shape the request.
    toRequest: (values) => toRequest(values, document),
    submit: async (request) => {
      // The order matters: `onCreated` runs only after the service has accepted the request, and
      // it is awaited so that the sheet does not close over a screen that is still out of date. If
      // creation fails, `onCreated` is not called and the sheet remains for another try.
      await eDocumentApi.create(request);
      await onCreated();
    },
    fallback: 'e-Belge oluşturulamadı.',
  });
  const { type } = form.values;
  // Undefined for types without income tax withholding, which also hides the rate field. The usual
  // rate appears as a placeholder only and is not a value of the form.
  const incomeWithholding = USUAL_INCOME_WITHHOLDING[type];

  return (
    <FormSheet
      title={`e-Belge oluştur · ${documentNumber}`}
      form={form}
      saveLabel="Oluştur"
      onClose={onClose}
    >
      <PickerField
        label="Belge türü"
        options={types.map((value) => ({ value, label: EDOCUMENT_TYPE_LABELS[value] }))}
        {...form.field('type')}
      />
      <Muted>{EXPLANATIONS[type]}</Muted>
      {type === 'EFATURA' && (
        <PickerField label="Senaryo" labels={PROFILE_LABELS} {...form.field('profile')} />
      )}
      {type === 'EARSIV' && (
        <PickerField label="Gönderim şekli" labels={SEND_TYPE_LABELS} {...form.field('sendType')} />
      )}
      {withholdingRate && type !== 'EIRSALIYE' && (
        <PickerField
          label={`Tevkifat kodu (${withholdingRate})`}
          searchable
          options={WITHHOLDING_CODES.map(({ code, label }) => ({ value: code, label: `${code} · ${label}` }))}
          {...form.field('withholdingCode')}
        />
      )}
      {incomeWithholding && (
        <RateField
          label="Gelir vergisi stopajı %"
          placeholder={incomeWithholding}
          {...form.field('incomeWithholdingRate')}
        />
      )}
      {type === 'EIHRACAT' && (
        <>
          <PickerField
            label="Teslim şekli (Incoterms)"
            options={INCOTERMS.map((value) => ({ value, label: value }))}
            {...form.field('incoterms')}
          />
          <ExportFields {...form.field('export')} errorOf={(name) => form.errorOf(`export.${name}`)} />
        </>
      )}
      {type === 'EIRSALIYE' && (
        <DespatchFields {...form.field('despatch')} errorOf={(name) => form.errorOf(`despatch.${name}`)} />
      )}
    </FormSheet>
  );
}

/** What was entered for another type stays in the sheet. */
function toRequest(
  { type, profile, sendType, withholdingCode, incomeWithholdingRate, incoterms, ...blocks }: Values,
  { id, withholdingRate }: TradeDocument,
): CreateEDocumentRequest {
  // The conditions repeat those that show the fields, so a withholding code picked for an invoice
  // is not sent after a switch to EIRSALIYE. Empty text ends up as undefined: a receipt of type
  // ESMM with no rate entered sends none, not 20. An entered '0' does go out, since it is text
  // that is not empty. The delivery terms are a field of their own in the form but travel inside
  // the export block.
  return {
    tradeDocumentId: id,
    type,
    profile,
    sendType,
    withholdingCode: (withholdingRate && type !== 'EIRSALIYE' && withholdingCode) || undefined,
    incomeWithholdingRate: (USUAL_INCOME_WITHHOLDING[type] && incomeWithholdingRate) || undefined,
    export: type === 'EIHRACAT' ? { incoterms, ...blocks.export } : undefined,
    despatch: type === 'EIRSALIYE' ? blocks.despatch : undefined,
  };
}
