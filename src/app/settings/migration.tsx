/*
 * Helps a company move its data in from another accounting program and hand its journal out to
 * one. The imports are links to other screens, each shown when there is a way to it. The export is
 * a form of its own: the chosen program and date range are validated, the journal is fetched in
 * that format, and the file goes to the device's share function.
 */
import { Permission, useCompanyModules, usePermissions } from '@/data';
import { shareFile } from '@/devices/share';
import {
  LEDGER_EXPORT_COLUMNS,
  type LedgerExportFormat,
  type LedgerExportQuery,
  ledgerExportQuerySchema,
} from '@/domain';
import { accountingApi } from '@/features/accounting/accounting-api';
import { useWayTo } from '@/shell/screens/can-open';
import {
  BAD_DATE,
  ChoiceChips,
  DateField,
  ENDS_TOO_EARLY,
  FieldRow,
  FormPanel,
  isIsoDate,
  LinkRow,
  Muted,
  Screen,
  useForm,
  useToday,
} from '@/ui';

export default function MigrationScreen() {
  const { can } = usePermissions();
  // Only an explicit false hides the export; a module setting that is absent counts as switched
  // on. The view permission is needed in either case.
  const mayExport = useCompanyModules().accounting !== false && can(Permission.ACCOUNTING_VIEW);
  const wayTo = useWayTo();
  const toAccounts = wayTo('/current-accounts/import');
  const toStock = wayTo('/inventory/import-export');
  return (
    <Screen testID="migration">
      <Muted>
        Eski programınızdan (Logo, Mikro, Luca) cari ve stok listelerini Excel olarak alıp Cari İçe Aktarma ve
        Stok İçe/Dışa Aktarma ekranlarından yükleyin; sütun başlıkları otomatik tanınır, Borç/Alacak sütunları
        açılış bakiyesi olur.
      </Muted>
      {toAccounts && <LinkRow title="Cari İçe Aktarma" onPress={toAccounts} />}
      {toStock && <LinkRow title="Stok İçe/Dışa Aktarma" onPress={toStock} />}
      {mayExport && <JournalExport />}
    </Screen>
  );
}

/**
 * Typed as a full record, so a format added to the type without a label here fails to compile.
 */
const FORMAT_LABELS: Record<LedgerExportFormat, string> = {
  LUCA: LEDGER_EXPORT_COLUMNS.LUCA.label,
  MIKRO: LEDGER_EXPORT_COLUMNS.MIKRO.label,
  LOGO: LEDGER_EXPORT_COLUMNS.LOGO.label,
};

/** This year up to today. */
const thisYear = (today: string): LedgerExportQuery => ({
  format: 'LUCA',
  dateFrom: `${today.slice(0, 4)}-01-01`,
  dateTo: today,
});

/**
 * Waits for the whole journal before sharing it. An error in either step is passed on to the form
 * that submits it.
 */
async function shareJournal(query: LedgerExportQuery): Promise<void> {
  const { format, dateFrom, dateTo } = query;
  const journal = await accountingApi.exportJournal(query);
  // LUCA from 2027-01-01 to 2027-05-14 gives "yevmiye-luca-2027-01-01_2027-05-14.xlsx". The plain
  // toLowerCase ignores the device's language, so MIKRO becomes "mikro" with a dotted i on a
  // Turkish phone too.
  await shareFile(`yevmiye-${format.toLowerCase()}-${dateFrom}_${dateTo}.xlsx`, journal);
}

/** Gives the company's journal to an accountant who works with another package. */
function JournalExport() {
  // A today of 2027-05-14 fills in 2027-01-01 to 2027-05-14 with LUCA as the format.
  const initialValues = thisYear(useToday('utc'));
  const form = useForm({
    initialValues,
    schema: ledgerExportQuerySchema,
    // The end is compared with the start only if it is itself a valid date, so it gets one message
    // at most. A range of a single day passes.
    validate: ({ dateFrom, dateTo }) => ({
      dateFrom: !isIsoDate(dateFrom) && BAD_DATE,
      dateTo: isIsoDate(dateTo) ? dateFrom > dateTo && ENDS_TOO_EARLY : BAD_DATE,
    }),
    submit: shareJournal,
    fallback: 'İndirilemedi.',
  });
  const { value: format, onChange: changeFormat } = form.field('format');
  // Read from the format currently chosen, so the column preview changes with the chips before
  // anything is exported.
  const headers = LEDGER_EXPORT_COLUMNS[format].columns.map(({ header }) => header);
  return (
    <FormPanel title="Muhasebeciye yevmiye aktarımı" form={form} saveLabel="Excel’i paylaş">
      <ChoiceChips label="Program" labels={FORMAT_LABELS} value={format} onChange={changeFormat} />
      <FieldRow>
        <DateField label="Başlangıç" {...form.field('dateFrom')} />
        <DateField label="Bitiş" {...form.field('dateTo')} />
      </FieldRow>
      <Muted>{`Sütunlar: ${headers.join(' · ')}`}</Muted>
    </FormPanel>
  );
}
