import { useRouter } from 'expo-router';
import { useState } from 'react';
import { usePermissions, useQuery } from '@/data';
import {
  TRADE_FILE_STATUS_LABELS,
  TRADE_FILE_TYPE_LABELS,
  TRADE_FILE_TYPES,
  type TradeFileType,
} from '@/domain';
import { NewFileSheet } from '@/features/trade-files/new-file-sheet';
import {
  TRADE_FILE_PERMISSIONS,
  TRADE_FILE_TONES,
  type TradeFileSummary,
  tradeFiles,
} from '@/features/trade-files/trade-files-api';
import {
  Button,
  Chip,
  ChipRow,
  date,
  EnumBadge,
  joinTexts,
  money,
  pullToRefresh,
  QueryView,
  qty,
  RecordCard,
  Screen,
} from '@/ui';

export default function TradeFilesScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const offered = TRADE_FILE_TYPES.filter((each) => can(TRADE_FILE_PERMISSIONS[each].view));
  const [chosen, setType] = useState<TradeFileType>();
  const type = chosen ?? offered[0] ?? 'IMPORT';
  const [isOpening, setOpening] = useState(false);
  const files = useQuery(tradeFiles.list(type));

  return (
    <Screen
      {...pullToRefresh(files)}
      footer={
        can(TRADE_FILE_PERMISSIONS[type].manage) && (
          <Button label="Yeni dosya" onPress={() => setOpening(true)} />
        )
      }
    >
      <ChipRow label="Dosya türü" role="radiogroup">
        {offered.map((each) => (
          <Chip
            key={each}
            label={TRADE_FILE_TYPE_LABELS[each]}
            selected={each === type}
            onPress={() => setType(each)}
          />
        ))}
      </ChipRow>
      <QueryView
        query={files}
        empty={{
          title: 'Dosya yok',
          description: 'Her sevkiyat için bir dosya açın; faturaları ve masrafları bağlayın.',
        }}
      >
        {(rows) =>
          rows.map((file) => (
            <FileCard key={file.id} file={file} onPress={() => router.push(`/trade-files/${file.id}`)} />
          ))
        }
      </QueryView>
      {isOpening && <NewFileSheet type={type} onClose={() => setOpening(false)} />}
    </Screen>
  );
}

function FileCard({ file, onPress }: { file: TradeFileSummary; onPress: () => void }) {
  const { number, title, type, status, currentAccountName, createdAt, costTotal, costRatio } = file;
  const ratio = type === 'IMPORT' && costRatio ? ` (%${qty(costRatio)})` : '';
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
