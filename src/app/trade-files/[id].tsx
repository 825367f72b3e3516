/*
 * Shows one import or export file with its figures, invoices and costs, and offers to close or
 * reopen it. For an import, the costs can also be put onto the stock value and taken off again,
 * each after a confirmation. RecordRoute reads the file; the detail derives a few flags from its
 * type, its status and the user's rights, and these decide which buttons and sections appear and
 * whether the sections can be edited. Two local states hold which confirmation is open.
 */
import FolderOpen from 'lucide-react-native/icons/folder-open';
import Lock from 'lucide-react-native/icons/lock';
import LockOpen from 'lucide-react-native/icons/lock-open';
import { useState } from 'react';
import { UndoAction } from '@/business/undo-action';
import { Permission, usePermissions } from '@/data';
import { ALLOCATION_METHOD_LABELS, TRADE_FILE_STATUS_LABELS, TRADE_FILE_TYPE_LABELS } from '@/domain';
import { AllocationSection } from '@/features/trade-files/allocation-section';
import { CostsSection } from '@/features/trade-files/costs-section';
import { InvoicesSection } from '@/features/trade-files/invoices-section';
import {
  TRADE_FILE_PERMISSIONS,
  TRADE_FILE_TONES,
  type TradeFile,
  tradeFiles,
} from '@/features/trade-files/trade-files-api';
import {
  ConfirmAction,
  EnumBadge,
  goBackTo,
  KeyValue,
  KeyValues,
  money,
  Panel,
  percent,
  RecordRoute,
  RecordScreen,
  useAction,
} from '@/ui';

export default function TradeFileScreen() {
  return <RecordRoute read={tradeFiles.get}>{(file) => <TradeFileDetail file={file} />}</RecordRoute>;
}

function TradeFileDetail({ file }: { file: TradeFile }) {
  const { id, number, title, type, status, documents, costs, costTotal } = file;
  const { can } = usePermissions();
  const { busy, run } = useAction();
  const [isApplying, setApplying] = useState(false);
  const [isReleasing, setReleasing] = useState(false);

  const isImport = type === 'IMPORT';
  // The right to manage is looked up by the file's type, so a user may manage one type and not the
  // other.
  const mayManage = can(TRADE_FILE_PERMISSIONS[type].manage);
  // Changes to the content need an OPEN file as well as the right. Closing and reopening need just
  // the right, or a closed file could not be opened again.
  const isEditable = mayManage && status === 'OPEN';
  // Governs everything about stock cost: the button that applies it, the one that releases it and
  // the allocation section. An export file has none of them, whatever the user's rights.
  const hasAllocation = isImport && can(Permission.STOCK_VIEW_COST);
  // Every status other than CLOSED gets the button that closes the file, not OPEN alone.
  const isClosed = status === 'CLOSED';
  const invoicesTitle = isImport ? 'Mal faturaları' : 'Satış faturaları';
  // The target and the message both follow from the status at the time of the press: a closed file
  // goes to OPEN, any other to CLOSED.
  const changeStatus = () =>
    run('status', () => tradeFiles.setStatus(id, isClosed ? 'OPEN' : 'CLOSED'), {
      success: isClosed ? 'Dosya yeniden açıldı.' : 'Dosya kapatıldı.',
    });

  // Applying needs at least one cost and one invoice: something to spread and something to spread
  // it over. The button stays visible but disabled until both are there.
  return (
    <RecordScreen
      refreshAlso="finance:trade-files:"
      title={title}
      subtitle={number}
      badge={<EnumBadge value={status} labels={TRADE_FILE_STATUS_LABELS} tones={TRADE_FILE_TONES} />}
      next={
        hasAllocation &&
        isEditable && {
          label: 'Maliyeti stoğa yansıt',
          disabled: costs.length === 0 || documents.length === 0,
          // Opens the confirmation, which names the total to be added; the request itself is sent
          // from there.
          onPress: () => setApplying(true),
        }
      }
      actions={[
        mayManage && {
          label: isClosed ? 'Yeniden aç' : 'Dosyayı kapat',
          icon: isClosed ? LockOpen : Lock,
          busy: busy === 'status',
          onPress: changeStatus,
        },
        hasAllocation &&
          mayManage &&
          file.isCosted && {
            label: 'Masrafları stoktan çıkar',
            destructive: true,
            // Offered by isCosted and not by isEditable, so it remains within reach when the
            // status is no longer OPEN. The dialog below is mounted just while releasing, and so
            // starts afresh each time.
            onPress: () => setReleasing(true),
          },
        { label: 'Dosyalara dön', icon: FolderOpen, onPress: () => goBackTo('/trade-files') },
      ]}
      sections={{
        [invoicesTitle]: <InvoicesSection file={file} isEditable={isEditable} />,
        Masraflar: <CostsSection file={file} isEditable={isEditable} />,
        'Maliyet dağıtımı': hasAllocation && <AllocationSection fileId={id} />,
      }}
    >
      <FileFigures file={file} />
      <ConfirmAction
        visible={isApplying}
        title="Maliyeti stoğa yansıt"
        description={`${money(costTotal)} masraf ürünlerin depo ortalama maliyetine eklenecek. Sonra dosyaya fatura ya da masraf eklenemez.`}
        confirmLabel="Yansıt"
        action={() => tradeFiles.apply(id)}
        success="Masraflar stok maliyetine yansıtıldı."
        onClose={() => setApplying(false)}
      />
      {isReleasing && (
        <UndoAction
          title="Masraflar stoktan çıkarılsın mı?"
          effect="Yansıtılan masraflar ürünlerin maliyetinden düşülür. Dosya açılır; fatura ve masrafları değiştirip yeniden yansıtabilirsiniz."
          confirmLabel="Stoktan çıkar"
          action={() => tradeFiles.release(id)}
          success="Masraflar stok maliyetinden çıkarıldı."
          onClose={() => setReleasing(false)}
        />
      )}
    </RecordScreen>
  );
}

/**
 * An import names the supplier and ends with the cost ratio; an export names the buyer and ends
 * with the profit. The allocation method becomes false for an export, as nothing is allocated
 * there, and a missing profit is shown as zero.
 */
function FileFigures({ file }: { file: TradeFile }) {
  const { type, currentAccountName, incoterm, allocationMethod, goodsTotal, costTotal, costRatio } = file;
  const isImport = type === 'IMPORT';
  const partner = isImport ? 'Tedarikçi' : 'Alıcı';
  return (
    <Panel>
      <KeyValues
        values={{
          Tür: TRADE_FILE_TYPE_LABELS[type],
          [partner]: currentAccountName || '—',
          Incoterm: incoterm,
          Dağıtım: isImport && ALLOCATION_METHOD_LABELS[allocationMethod],
          'Mal (KDV hariç)': money(goodsTotal),
          Masraf: money(costTotal),
        }}
      />
      {isImport ? (
        <KeyValue label="Masraf oranı" value={percent(costRatio)} emphasize />
      ) : (
        <KeyValue label="Dosya kârı" value={money(file.exportProfit ?? '0')} emphasize />
      )}
    </Panel>
  );
}
