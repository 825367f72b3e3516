/*
 * Lists an account's reconciliations with their period, status and totals, and lets the user draft
 * a new one, cancel a draft or save one as a PDF. Drafting and cancelling need the permission to
 * manage reconciliations, while the PDF depends on the export permission alone. Writes go through
 * the reconciliations API, and the PDF is made by an export job that usePdfExport follows.
 */
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { createReconciliationRequestSchema } from '@/domain';
import {
  Button,
  DateField,
  ENDS_TOO_EARLY,
  EnumBadge,
  FormSheet,
  isIsoDate,
  joinTexts,
  money,
  QueryView,
  RecordCard,
  TextField,
  useAction,
  useForm,
} from '@/ui';
import { reconciliations } from './ledger-api';
import { usePdfExport } from './use-pdf-export';

const STATUS_LABELS = { DRAFT: 'Taslak', SENT: 'Gönderildi', CANCELLED: 'İptal' };
/**
 * The const assertion keeps the tones as literal types; without it they would widen to plain
 * strings.
 */
const STATUS_TONES = { DRAFT: 'neutral', SENT: 'success', CANCELLED: 'error' } as const;

type ReconciliationSectionProps = { accountId: string; currency: string };

/** The balances that the account has been asked to confirm. */
export function ReconciliationSection({ accountId, currency }: ReconciliationSectionProps) {
  const query = useQuery(reconciliations.list(accountId));
  // The sheet is mounted only while this is true, so each new draft begins with a fresh form.
  const [drafting, setDrafting] = useState(false);
  // Holds the key given to exportPdf, here the reconciliation's id, so that only the card being
  // exported shows as busy.
  const { busy, exportPdf } = usePdfExport();
  const { run } = useAction();
  const { can } = usePermissions();
  const mayChange = can(Permission.CURRENT_ACCOUNT_RECONCILIATION_MANAGE);

  // The id serves twice: as the key that busy is compared with, and as the filter that limits the
  // export to this one record. The limits come to 30 × 1200 ms, about 36 seconds, before the
  // timeout message.
  const savePdf = (reconciliationId: string) =>
    exportPdf(reconciliationId, {
      request: { format: 'RECONCILIATION_PDF', filterJson: { reconciliationId } },
      fileName: 'cari-hesap-mutabakat.pdf',
      polls: 30,
      intervalMs: 1200,
      failure: 'PDF oluşturulamadı.',
      timeout: 'PDF oluşturma zaman aşımına uğradı.',
    });
  // Offered for drafts only; a reconciliation that was sent or is already cancelled gets no such
  // action.
  const cancel = (id: string) =>
    run(`cancel ${id}`, () => reconciliations.cancel(accountId, id), {
      fallback: 'İptal edilemedi.',
    });
  return (
    <>
      {mayChange && (
        <Button label="Yeni Mutabakat Taslağı" variant="secondary" onPress={() => setDrafting(true)} />
      )}
      {drafting && <DraftSheet accountId={accountId} onClose={() => setDrafting(false)} />}
      <QueryView query={query} empty={{ title: 'Henüz mutabakat kaydı yok' }}>
        {(all) =>
          all.map(({ id, periodStart, periodEnd, status, note, ...totals }) => (
            <RecordCard
              key={id}
              title={`${periodStart} — ${periodEnd}`}
              badge={<EnumBadge value={status} labels={STATUS_LABELS} tones={STATUS_TONES} />}
              lines={[
                joinTexts(
                  `Borç: ${money(totals.totalDebit, currency)}`,
                  `Alacak: ${money(totals.totalCredit, currency)}`,
                  `Bakiye: ${money(totals.statementBalance, currency)}`,
                ),
                note,
              ]}
              actions={[
                can(Permission.CURRENT_ACCOUNT_EXPORT) && {
                  label: 'PDF Kaydet',
                  busy: busy === id,
                  onPress: () => savePdf(id),
                },
                mayChange &&
                  status === 'DRAFT' && { label: 'İptal Et', destructive: true, onPress: () => cancel(id) },
              ]}
            />
          ))
        }
      </QueryView>
    </>
  );
}

/**
 * Asks for a period and an optional note. The totals aren't entered, and the request doesn't carry
 * them.
 */
function DraftSheet({ accountId, onClose }: { accountId: string; onClose: () => void }) {
  const form = useForm({
    initialValues: { periodStart: '', periodEnd: '', note: '' },
    schema: createReconciliationRequestSchema,
    // ISO dates have a fixed width with the year first, so comparing them as text compares them in
    // time: "2025-01-31" > "2025-01-01" is an error. A period of a single day passes, since equal
    // dates aren't greater.
    validate: ({ periodStart, periodEnd }) => ({ periodEnd: periodStart > periodEnd && ENDS_TOO_EARLY }),
    submit: (request) => reconciliations.create(accountId, request),
    fallback: 'Mutabakat oluşturulamadı.',
  });
  // Both dates have to be complete before saving is possible. They start empty, and two empty
  // strings would pass the comparison above.
  const { periodStart, periodEnd } = form.values;
  return (
    <FormSheet
      title="Yeni Mutabakat Taslağı"
      form={form}
      saveLabel="Taslak Oluştur"
      canSave={isIsoDate(periodStart) && isIsoDate(periodEnd)}
      onClose={onClose}
    >
      <DateField label="Dönem Başlangıcı (YYYY-AA-GG)" {...form.field('periodStart')} />
      <DateField label="Dönem Bitişi (YYYY-AA-GG)" {...form.field('periodEnd')} />
      <TextField label="Açıklama (opsiyonel)" multiline maxLength={1000} {...form.field('note')} />
    </FormSheet>
  );
}
