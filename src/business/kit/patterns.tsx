/*
 * Shows four complete screens, a paged list, a record, a form and a register, working on records
 * held in module variables. Each page passes queries or submit functions to the shared hooks and
 * screens, and those functions go through answer, which imitates a slow service and can be made to
 * fail. Cancelling the plan and editing branches replace the module variables, so these changes
 * outlast a tab change, while filters and other hook state do not. They are gone once the module
 * is loaded afresh. Typing 'hata' in the search, the name of the sales representative or the
 * reason for cancelling brings up the failure path.
 */
import Copy from 'lucide-react-native/icons/copy';
import Pencil from 'lucide-react-native/icons/pencil';
import Share from 'lucide-react-native/icons/share-2';
import { type ReactNode, useState } from 'react';
import {
  type BranchCard,
  entryOf,
  type PagedQuery,
  type PagedResult,
  usePaginatedQuery,
  useQuery,
} from '@/data';
import { View } from '@/design-system';
import {
  branchCardRequestSchema,
  INSTALLMENT_STATUS_LABELS,
  type InstallmentStatus,
  PAYMENT_PLAN_STATUS_LABELS,
  SALES_REP_COMMISSION_BASIS_LABELS,
  type SalesRepCommissionBasis,
  salesRepRequestSchema,
} from '@/domain';
import {
  AmountField,
  Button,
  ChoiceChips,
  CodeField,
  ConfirmAction,
  CrudScreen,
  date,
  EnumBadge,
  FilterChips,
  FormScreen,
  FormSheet,
  KeyValues,
  kitStyles,
  money,
  PagedList,
  Panel,
  PickerField,
  QueryScreen,
  QueryView,
  RateField,
  RecordCard,
  RecordScreen,
  ScrollTabs,
  StatTile,
  StatTiles,
  StatusBadge,
  TextField,
  Toggle,
  useEditForm,
  useForm,
} from '@/ui';

const TABS = [
  { key: 'list', label: 'Uzun liste' },
  { key: 'detail', label: 'Ayrıntı' },
  { key: 'form', label: 'Form' },
  { key: 'register', label: 'Kayıtlar' },
] as const;

type Tab = (typeof TABS)[number]['key'];

/**
 * Filled while the module loads, which is possible because the four pages are hoisted function
 * declarations. The Record type demands one page for each tab key.
 */
const PAGES: Record<Tab, () => ReactNode> = {
  list: PlansPage,
  detail: PlanPage,
  form: SalesRepPage,
  register: BranchesPage,
};

/** Whole screens as the kit's frames make them, over records that live only here. */
export function KitPatterns() {
  const [tab, setTab] = useState<Tab>('list');
  // Each tab has its own component type, so switching unmounts the previous page together with its
  // search, filters and unsaved form input.
  const Page = PAGES[tab];
  return (
    <View style={kitStyles.flex}>
      <ScrollTabs tabs={TABS} active={tab} onChange={setTab} />
      <Page />
    </View>
  );
}

/** Answers as late as a service would, and fails for those who want to see it. */
async function answer<Data>(data: Data, fails = false): Promise<Data> {
  // The argument was worked out before this wait began. A list passed in is therefore the one that
  // existed at the time of the call, and a change made during the 400 ms is not in the answer.
  await new Promise((resolve) => setTimeout(resolve, 400));
  // Thrown after the delay, so a failing call also passes through its loading state first. The
  // callers that change data await this before they assign, which leaves the records untouched on
  // failure.
  if (fails) throw new Error('asked for');
  return data;
}

const STATUSES = ['PENDING', 'PAID', 'OVERDUE', 'PARTIAL'] as const;
/**
 * PENDING has no entry, so the badge gets no tone from here for that status.
 */
const STATUS_TONES = { PAID: 'success', OVERDUE: 'error', PARTIAL: 'warning' } as const;
const NAMES = ['Kuzey Yapı', 'Ada Mimarlık', 'Ege Yapı Market', 'Güneş Koleji', 'Defne Konutları'];

/**
 * Everything follows from the index, so the rows are the same at each load. Index 31 gives
 * TP-00032, the account Ada Mimarlık (31 % 5 = 1), the status PARTIAL (31 % 4 = 3) and 1250.5 +
 * 310 = 1560.5 remaining. Its due day is January 32, which Date rolls over to 1 February. The days
 * run through 2026 and start again at index 365. The fallbacks after ?? satisfy the type of an
 * indexed lookup; the remainder stays within the arrays.
 */
const installments = Array.from({ length: 5000 }, (_, index) => ({
  id: String(index),
  number: `TP-${String(index + 1).padStart(5, '0')}`,
  account: NAMES[index % NAMES.length] ?? '',
  dueDate: new Date(2026, 0, 1 + (index % 365)).toISOString(),
  remaining: 1250.5 + 10 * index,
  status: STATUSES[index % STATUSES.length] ?? 'PENDING',
}));

type Installment = (typeof installments)[number];

/**
 * Builds the query for one pair of filters. Both are part of the key, so results for different
 * filters get different keys; a further filter would have to be added there as well.
 */
const planList = (
  search: string,
  status: InstallmentStatus | null,
): PagedQuery<PagedResult<Installment>> => ({
  key: `kit:plans:${status}:${search}`,
  pageSize: 25,
  // The double default covers a call without options as well as options without a page size.
  // Either way 25 applies, the same as pageSize above.
  async fetchPage(page, { pageSize = 25 } = {}) {
    // The search runs over number and account joined by a space, and it is case-sensitive: 'Ege'
    // finds rows, 'ege' does not. A null status lets all rows through.
    const found = installments.filter(
      (row) => `${row.number} ${row.account}`.includes(search) && (!status || row.status === status),
    );
    // Pages count from 1, so page 3 at 25 rows takes positions 50 to 74. A page past the end gives
    // an empty list, not an error.
    const items = found.slice((page - 1) * pageSize, page * pageSize);
    // Counted after filtering, so the totals fit what is shown. Without filters 5000 rows make 200
    // pages, PAID alone has 1250 rows and 50 pages, and no match gives 0 pages. Rounding up keeps
    // a last page that is only partly full.
    const meta = { total: found.length, totalPages: Math.ceil(found.length / pageSize) };
    return answer({ items, meta }, search === 'hata');
  },
});

function PlansPage() {
  const [search, setSearch] = useState('');
  const [status, setStatus] = useState<InstallmentStatus | null>(null);
  // A new query object is made on each render, but its key stays the same until the search or the
  // status changes.
  const plans = usePaginatedQuery(planList(search, status));

  return (
    <PagedList
      query={plans}
      search={{
        label: 'Taksitlerde ara',
        placeholder: 'Numara veya cari; "hata" hata verir',
        value: search,
        onSearch: setSearch,
      }}
      header={
        <FilterChips label="Durum" labels={INSTALLMENT_STATUS_LABELS} value={status} onChange={setStatus} />
      }
      filtered={status !== null}
      empty={{ title: 'Taksit yok', description: 'Plan oluşturunca taksitleri burada görürsünüz.' }}
      footer={<Button label="Yeni plan" />}
    >
      {({ number, account, dueDate, remaining, status }) => (
        <RecordCard
          title={`${number} · ${account}`}
          amount={money(remaining)}
          badge={<EnumBadge value={status} labels={INSTALLMENT_STATUS_LABELS} tones={STATUS_TONES} />}
          lines={[date(dueDate)]}
          onPress={() => {}}
        />
      )}
    </PagedList>
  );
}

/**
 * Reassigned by the cancel function in PlanPage, never changed in place, so an object already
 * handed to a screen keeps its values. The cast on status keeps the two literals; otherwise the
 * type would be string and the later assignment of CANCELLED would go unchecked. The open amount
 * is not stored but worked out as 48000 - 16000 = 32000.
 */
let plan = {
  number: 'TP-00042',
  account: 'Kuzey Yapı Malzemeleri Ltd. Şti.',
  status: 'ACTIVE' as 'ACTIVE' | 'CANCELLED',
  total: 48000,
  paid: 16000,
  note: null,
};

/**
 * CANCELLED is a choice that none of the generated installments has, since STATUSES lacks it.
 * Choosing it leads to an empty result and so to the empty text.
 */
const PART_LABELS = { PAID: 'Ödenen', OVERDUE: 'Geciken', CANCELLED: 'İptal' };

function PlanPage() {
  const [cancelling, setCancelling] = useState(false);
  const [part, setPart] = useState<keyof typeof PART_LABELS>('PAID');
  const parts = useQuery({
    key: `kit:parts:${part}`,
    // Takes the first three matches in index order. For PAID these are indexes 1, 5 and 9, that is
    // TP-00002, TP-00006 and TP-00010. The chosen part is also in the key, so each choice has its
    // own result.
    fetch: () => answer(installments.filter(({ status }) => status === part).slice(0, 3)),
  });
  const query = useQuery({ key: 'kit:plan', fetch: () => answer(plan) });

  // Runs as the action of ConfirmAction, which also receives the texts for success and failure. A
  // throw leaves the plan active. Otherwise the plan is replaced, and once the query has read it
  // again the cancel entry drops out of the actions, because it is offered for ACTIVE only.
  // Nothing here sets the plan back to ACTIVE.
  const cancel = async (reason: string) => {
    if (reason === 'hata') throw new Error('asked for');
    plan = { ...plan, status: 'CANCELLED' };
  };
  return (
    <QueryScreen query={query} ownScreen={false}>
      {({ number, account, status, total, paid, note }) => (
        <RecordScreen
          title={account}
          subtitle={number}
          badge={
            <EnumBadge
              value={status}
              labels={PAYMENT_PLAN_STATUS_LABELS}
              tones={{ ACTIVE: 'info', COMPLETED: 'success' }}
            />
          }
          amount={money(total - paid)}
          next={{ label: 'Tahsilat al', onPress: () => {} }}
          actions={[
            { label: 'Düzenle', icon: Pencil, onPress: () => {} },
            { label: 'PDF paylaş', icon: Share, onPress: () => {} },
            { label: 'Kopyala', icon: Copy, onPress: () => {} },
            status === 'ACTIVE' && {
              label: 'Planı iptal et',
              destructive: true,
              onPress: () => setCancelling(true),
            },
          ]}
          sections={{
            Plan: (
              <Panel>
                <KeyValues
                  values={{ 'Plan toplamı': money(total), 'Tahsil edilen': money(paid), Not: note }}
                />
              </Panel>
            ),
            Taksitler: (
              <>
                <ChoiceChips label="Taksitler" labels={PART_LABELS} value={part} onChange={setPart} />
                <QueryView query={parts} empty={{ title: 'Taksit yok' }}>
                  {(rows) =>
                    rows.map((row) => (
                      <RecordCard key={row.id} title={date(row.dueDate)} amount={money(row.remaining)} />
                    ))
                  }
                </QueryView>
              </>
            ),
          }}
        >
          <StatTiles>
            <StatTile label="Ödenen" value={money(paid)} hint="4 taksit" />
            <StatTile label="Geciken" value={money(0)} hint="Gecikme yok" />
            <StatTile label="Sıradaki" value={money(4000)} hint="01.02.2026" />
          </StatTiles>
          <ConfirmAction
            visible={cancelling}
            title="Plan iptal edilsin mi?"
            description="Alınan ödemeler olduğu gibi kalır."
            confirmLabel="İptal et"
            destructive
            reasonLabel='İptal nedeni ("hata" yazarsanız iptal edilemez)'
            reasonMinLength={3}
            action={cancel}
            success="Plan iptal edildi."
            fallback="İptal edilemedi."
            onClose={() => setCancelling(false)}
          />
        </RecordScreen>
      )}
    </QueryScreen>
  );
}

/**
 * The keys must match the names given to form.field in SalesRepPage. The rate and the target start
 * as text, not as numbers. The cast keeps commissionBasis within its allowed values, where a bare
 * literal in this object would widen to string.
 */
const newRep = {
  code: 'PLS-007',
  name: '',
  email: '',
  commissionRate: '0',
  commissionBasis: 'NET_SALES' as SalesRepCommissionBasis,
  monthlyTarget: '',
  notes: '',
  isActive: true,
};

function SalesRepPage() {
  const form = useForm({
    initialValues: newRep,
    schema: salesRepRequestSchema,
    // The name 'hata' rejects after the delay. Any other request is simply returned and stored
    // nowhere, so the page starts from newRep again the next time it is opened.
    submit: (request) => answer(request, request.name === 'hata'),
    success: 'Plasiyer kaydedildi.',
    fallback: 'Plasiyer kaydedilemedi.',
  });
  return (
    <FormScreen form={form} stayOpen>
      <Panel>
        <CodeField label="Kod" required maxLength={30} {...form.field('code')} />
        <TextField label="Ad soyad" required maxLength={150} {...form.field('name')} />
        <TextField label="E-posta" keyboardType="email-address" {...form.field('email')} />
      </Panel>
      <Panel>
        <RateField label="Prim oranı (%)" {...form.field('commissionRate')} />
        <PickerField
          label="Prim tabanı"
          labels={SALES_REP_COMMISSION_BASIS_LABELS}
          {...form.field('commissionBasis')}
        />
        <AmountField label="Aylık satış hedefi (₺)" {...form.field('monthlyTarget')} />
        <TextField label="Notlar" multiline maxLength={1000} {...form.field('notes')} />
        <Toggle label="Aktif" {...form.field('isActive')} />
      </Panel>
    </FormScreen>
  );
}

type Branch = Pick<BranchCard, 'id' | 'code' | 'name' | 'city' | 'isActive' | 'isHeadquarters'>;

/**
 * Replaced with a new array on each change, never modified, which the readonly type enforces. The
 * third branch has no city, and its card shows a dash instead.
 */
let branches: readonly Branch[] = [
  { id: '1', code: 'MRK', name: 'Merkez', city: 'Konya', isActive: true, isHeadquarters: true },
  {
    id: '2',
    code: 'IST',
    name: 'İstanbul Showroom',
    city: 'İstanbul',
    isActive: true,
    isHeadquarters: false,
  },
  { id: '3', code: 'DEP', name: 'Eski depo', isActive: false, isHeadquarters: false },
];

async function removeBranch({ id, isActive }: Branch) {
  // Active branches make this reject, so the removal below is never reached for them. Deleting
  // İstanbul Showroom fails, while the passive Eski depo goes.
  await answer(null, isActive);
  branches = branches.filter((branch) => branch.id !== id);
}

async function saveBranch(branch: Branch) {
  await answer(null);
  // Looked up after the wait, so it tests the list as it is at that moment. A known id is replaced
  // in its place and the order is kept; an unknown one goes to the end.
  const known = branches.some(({ id }) => id === branch.id);
  branches = known
    ? branches.map((other) => (other.id === branch.id ? branch : other))
    : [...branches, branch];
}

function BranchesPage() {
  const [showPassive, setShowPassive] = useState(true);
  const query = useQuery({
    key: `kit:branches:${showPassive}`,
    // Reads the module variable at each fetch, so a fetch after a save or a removal sees the new
    // array. With the switch off, two of the three starting branches remain.
    fetch: () => answer(branches.filter(({ isActive }) => isActive || showPassive)),
  });
  // For the headquarters the deletion callback gives false instead of the texts and the action, so
  // no deletion is described for that branch. The sheet callback gets null as its branch when a
  // new one is being added.
  return (
    <CrudScreen
      query={query}
      empty={{ title: 'Şube yok' }}
      header={<Toggle label="Pasif şubeleri de göster" value={showPassive} onChange={setShowPassive} />}
      addLabel="Yeni şube"
      canEdit
      deletion={(branch) =>
        !branch.isHeadquarters && {
          title: 'Şube silinsin mi?',
          description: `${branch.name} silinecek. Depo veya cari bağlıysa silinmez; pasife alın.`,
          action: () => removeBranch(branch),
          success: `${branch.name} silindi.`,
          fallback: 'Şube silinemedi: bağlı kayıtları var.',
        }
      }
      sheet={(branch, onClose) => <BranchSheet branch={branch} onClose={onClose} />}
    >
      {({ code, name, city, isActive, isHeadquarters }, actions) => (
        <RecordCard
          title={`${code} · ${name}`}
          badge={
            isHeadquarters ? (
              <StatusBadge label="Merkez" tone="info" />
            ) : (
              !isActive && <StatusBadge label="Pasif" />
            )
          }
          lines={[city ?? '—']}
          name={name}
          small
          actions={actions}
        />
      )}
    </CrudScreen>
  );
}

function BranchSheet({ branch, onClose }: { branch: Branch | null; onClose: () => void }) {
  // A null branch means a new record: the query is then null too, and the form has only the
  // initial values to start from. For an existing branch, entryOf picks the record by id from the
  // full list, passive branches included.
  const form = useEditForm({
    record: branch,
    query: branch && entryOf({ key: 'kit:branches', fetch: () => answer(branches) }, branch.id),
    initialValues: { name: '', code: '', city: '', isActive: true },
    schema: branchCardRequestSchema,
    // A new branch takes its code as its id and is never a headquarters. A null city becomes
    // undefined because Branch knows only an absent city, and a request without isActive counts as
    // active.
    create: ({ name, code, city, isActive = true }) =>
      saveBranch({ id: code, isHeadquarters: false, name, code, city: city ?? undefined, isActive }),
    // Spreading the old branch first carries over id and isHeadquarters, which the form does not
    // edit. Without the id, saveBranch could not find the row to replace.
    update: ({ name, code, city, isActive = true }, branch) =>
      saveBranch({ ...branch, name, code, city: city ?? undefined, isActive }),
    success: 'Şube kaydedildi.',
    fallback: 'Şube kaydedilemedi.',
  });
  // The headquarters gets no switch for isActive, so this sheet offers no way to make it passive.
  // A new branch does get one, since a null branch also passes the test.
  return (
    <FormSheet title={branch?.name ?? 'Yeni şube'} form={form} onClose={onClose}>
      <TextField label="Şube adı" required maxLength={150} {...form.field('name')} />
      <CodeField label="Şube kodu" required maxLength={30} {...form.field('code')} />
      <TextField label="İl" maxLength={100} {...form.field('city')} />
      {!branch?.isHeadquarters && <Toggle label="Aktif" {...form.field('isActive')} />}
    </FormSheet>
  );
}
