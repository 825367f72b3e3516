/*
 * Shows one project with its figures, details and sections for months, documents and cash entries,
 * and lets permitted users edit it, delete it or change its status. The route component loads the
 * record and passes it to the page, which hands the same object down to its sections. Amounts that
 * would reveal costs go through ifCostsKnown with the project before they are formatted. The edit
 * sheet and the delete confirmation share one piece of state.
 */
import Pencil from 'lucide-react-native/icons/pencil';
import { useState } from 'react';
import { cards, Permission, type ProjectDetail, usePermissions } from '@/data';
import { View } from '@/design-system';
import {
  CASH_TRANSACTION_TYPE_LABELS,
  PROJECT_STATUS_LABELS,
  PROJECT_STATUS_TONES,
  type ProjectStatus,
  TRADE_DOCUMENT_KIND_META,
} from '@/domain';
import { ifCostsKnown } from '@/features/cards/known-costs';
import { ProjectSheet } from '@/features/cards/project-sheet';
import { useWayTo } from '@/shell/screens/can-open';
import {
  ConfirmAction,
  date,
  EnumBadge,
  goBack,
  joinTexts,
  KeyValues,
  kitStyles,
  longMonth,
  Muted,
  money,
  Panel,
  PickerField,
  percent,
  RecordRoute,
  RecordScreen,
  ReportRow,
  StatTile,
  StatTiles,
  StatusBadge,
  useAction,
} from '@/ui';

export default function ProjectScreen() {
  return (
    <RecordRoute read={cards.projects.get}>{(project) => <ProjectPage project={project} />}</RecordRoute>
  );
}

/**
 * Works from the loaded project and keeps no local copy of its fields, so the status picker shows
 * the record's status rather than the one just tapped.
 */
function ProjectPage({ project }: { project: ProjectDetail }) {
  const { id, code, name, status, startDate, endDate, description } = project;
  const wayTo = useWayTo();
  const { canAny } = usePermissions();
  // Either permission is enough. The flag governs the edit and delete actions as well as the
  // status picker, so the three appear and disappear together.
  const mayManage = canAny([Permission.SETTINGS_UPDATE, Permission.SALES_MANAGE]);
  const { run } = useAction();
  // One value instead of two booleans: the sheet and the confirmation cannot be open at once, and
  // undefined means that neither is.
  const [open, setOpen] = useState<'edit' | 'delete'>();
  const close = () => setOpen(undefined);
  // The query string carries the expense type and this project's id to the new cash entry. When
  // wayTo yields nothing, the page offers no next step.
  const addExpense = wayTo(`/finance/cash/new?type=EXPENSE&projectId=${id}`);

  // The success message uses the requested status, because the project in scope here still holds
  // the old one.
  const changeStatus = (next: ProjectStatus) =>
    run('status', () => cards.projects.setStatus(id, next), {
      success: `Durum: ${PROJECT_STATUS_LABELS[next]}`,
    });
  // In the date row, flatMap drops a missing start or end, so the dash appears only between two
  // dates: a project with just a start date shows that date alone. Deletion is passed to the
  // confirmation as its action, and onDone leaves the page, whose record no longer exists by then.
  return (
    <RecordScreen
      title={name}
      subtitle={code}
      badge={
        <View style={kitStyles.row}>
          {project.overdue && <StatusBadge label="Bitiş tarihi geçti" tone="error" />}
          <EnumBadge value={status} labels={PROJECT_STATUS_LABELS} tones={PROJECT_STATUS_TONES} />
        </View>
      }
      next={addExpense && { label: 'Gider ekle', onPress: addExpense }}
      actions={[
        mayManage && { label: 'Düzenle', icon: Pencil, onPress: () => setOpen('edit') },
        mayManage && { label: 'Sil', destructive: true, onPress: () => setOpen('delete') },
      ]}
      sections={{
        Aylık: <Months project={project} />,
        Belgeler: <Documents project={project} />,
        'Gelir / gider': <CashTransactions project={project} />,
      }}
    >
      <Figures project={project} />
      <Panel>
        <KeyValues
          values={{
            Müşteri: project.currentAccountName,
            Yönetici: project.managerName,
            Tarih: [startDate, endDate].flatMap((day) => (day ? date(day) : [])).join(' – '),
            Konum: project.location,
          }}
        />
        {description && <Muted>{description}</Muted>}
        {mayManage && (
          <PickerField
            label="Durumu değiştir"
            labels={PROJECT_STATUS_LABELS}
            value={status}
            onChange={changeStatus}
          />
        )}
      </Panel>
      {open === 'edit' && <ProjectSheet project={project} onClose={close} />}
      <ConfirmAction
        visible={open === 'delete'}
        title="Proje silinsin mi?"
        description="Belge veya gider bağlıysa silinmez; durumunu İptal ya da Tamamlandı yapın."
        confirmLabel="Sil"
        destructive
        action={() => cards.projects.remove(id)}
        fallback="Proje silinemedi."
        onClose={close}
        movesOn
        onDone={goBack}
      />
    </RecordScreen>
  );
}

type SectionProps = { project: ProjectDetail };

/**
 * The budget tile needs a budget, and a missing usage is shown as 0 percent. The tone switches
 * only above 100: a usage of 100 stays neutral and 101 turns to error. A missing usage becomes NaN
 * in Number, which compares false and so sets no tone. The same holds for an undefined profit,
 * which is not marked as a loss.
 */
function Figures({ project }: SectionProps) {
  const { currency, revenue, salesReturns, costs, expenses, profit, budget, budgetUsage } = project;
  return (
    <StatTiles>
      <StatTile
        label="Gelir"
        value={money(revenue, currency)}
        hint={`İade ${money(salesReturns, currency)}`}
      />
      <StatTile
        label="Maliyet"
        value={money(ifCostsKnown(project, costs), currency)}
        hint={`Gider ${money(expenses, currency)}`}
      />
      <StatTile label="Kâr" value={money(profit, currency)} tone={Number(profit) < 0 ? 'error' : undefined} />
      {budget && (
        <StatTile
          label="Bütçe kullanımı"
          value={percent(ifCostsKnown(project, budgetUsage ?? 0))}
          hint={`Bütçe ${money(budget, currency)}`}
          tone={Number(ifCostsKnown(project, budgetUsage)) > 100 ? 'error' : undefined}
        />
      )}
    </StatTiles>
  );
}

/**
 * Months carry no currency of their own, so they are formatted in the project's. Revenue is shown
 * directly, while the costs pass through ifCostsKnown as in the tiles.
 */
function Months({ project }: SectionProps) {
  const { months, currency } = project;
  return (
    <Panel>
      {months.length === 0 && <Muted>Henüz hareket yok.</Muted>}
      {months.map(({ month, revenue, costs }) => (
        <ReportRow
          key={month}
          title={longMonth(month)}
          values={[
            ['Gelir', money(revenue, currency)],
            ['Maliyet', money(ifCostsKnown(project, costs), currency)],
          ]}
        />
      ))}
    </Panel>
  );
}

/**
 * Each document is formatted in its own currency, which need not be the project's, so the rows
 * cannot simply be added up to the project's revenue. The press handler comes straight from wayTo,
 * so a row has none when wayTo yields nothing.
 */
function Documents({ project: { documents } }: SectionProps) {
  const wayTo = useWayTo();
  return (
    <Panel>
      {documents.length === 0 && <Muted>Projeye bağlı belge yok; faturada projeyi seçin.</Muted>}
      {documents.map(({ id, documentNumber, accountName, documentDate, kind, net, currency }) => (
        <ReportRow
          key={id}
          title={`${documentNumber} · ${accountName}`}
          subtitle={joinTexts(date(documentDate), TRADE_DOCUMENT_KIND_META[kind].label)}
          amount={['Net', money(net, currency)]}
          onPress={wayTo(`/finance/trade/${id}`)}
        />
      ))}
    </Panel>
  );
}

/**
 * Like the documents, these entries use their own currency. The rows get no press handler, so they
 * are for reading only.
 */
function CashTransactions({ project: { cashTransactions } }: SectionProps) {
  return (
    <Panel>
      {cashTransactions.length === 0 && <Muted>Projeye bağlı gelir/gider yok.</Muted>}
      {cashTransactions.map(({ id, description, transactionDate, type, categoryName, amount, currency }) => (
        <ReportRow
          key={id}
          title={description}
          subtitle={joinTexts(date(transactionDate), CASH_TRANSACTION_TYPE_LABELS[type], categoryName)}
          amount={money(amount, currency)}
        />
      ))}
    </Panel>
  );
}
