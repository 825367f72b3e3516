/*
 * Shows the trade files of one type at a time, with a button that opens a sheet for a new one. The
 * chosen type steers the rest: it selects the list that is queried, the permission that the button
 * needs and the type that the sheet gets. A pressed card leads to the route of its own file.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useSideChoice } from '@/business/use-side-choice';
import { usePermissions, useQuery } from '@/data';
import { TRADE_FILE_STATUS_LABELS, TRADE_FILE_TYPE_LABELS, TRADE_FILE_TYPES } from '@/domain';
import { NewFileSheet } from '@/features/trade-files/new-file-sheet';
import {
  TRADE_FILE_PERMISSIONS,
  TRADE_FILE_TONES,
  type TradeFileSummary,
  tradeFiles,
} from '@/features/trade-files/trade-files-api';
import { Button, date, EnumBadge, joinTexts, money, percent, QueryList, RecordCard } from '@/ui';

export default function TradeFilesScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const [type, chips] = useSideChoice({
    label: 'Dosya türü',
    kinds: TRADE_FILE_TYPES,
    labels: TRADE_FILE_TYPE_LABELS,
    permissions: TRADE_FILE_PERMISSIONS,
  });
  const [isOpening, setOpening] = useState(false);
  // The query is built from the type on each render, so another chip asks for another list.
  const files = useQuery(tradeFiles.list(type));

  return (
    <>
      <QueryList
        query={files}
        header={chips}
        empty={{
          title: 'Dosya yok',
          description: 'Her sevkiyat için bir dosya açın; faturaları ve masrafları bağlayın.',
        }}
        footer={
          can(TRADE_FILE_PERMISSIONS[type].manage) && (
            <Button label="Yeni dosya" onPress={() => setOpening(true)} />
          )
        }
      >
        {(file) => <FileCard file={file} onPress={() => router.push(`/trade-files/${file.id}`)} />}
      </QueryList>
      {isOpening && <NewFileSheet type={type} onClose={() => setOpening(false)} />}
    </>
  );
}

function FileCard({ file, onPress }: { file: TradeFileSummary; onPress: () => void }) {
  // The amount depends on the type: an export shows its profit, counted as '0' while there is
  // none, and everything else its goods total.
  const { number, title, type, status, currentAccountName, createdAt, costTotal, costRatio } = file;
  // A missing or empty ratio leaves out the brackets as well, so the line then ends with the cost.
  const ratio = type === 'IMPORT' && costRatio ? ` (${percent(costRatio)})` : '';
  return (
    <RecordCard
      title={joinTexts(number, title)}
      amount={money(type === 'EXPORT' ? (file.exportProfit ?? '0') : file.goodsTotal)}
      badge={<EnumBadge value={status} labels={TRADE_FILE_STATUS_LABELS} tones={TRADE_FILE_TONES} />}
      lines={[joinTexts(currentAccountName || '—', date(createdAt), `masraf ${money(costTotal)}${ratio}`)]}
      onPress={onPress}
    />
  );
}
