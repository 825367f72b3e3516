/*
 * Lists the consignment files of one direction at a time, with the value still waiting in the open
 * ones above them. The direction picked with the chips drives the whole screen: the query, the
 * place named in the total, the permission behind the button for a new file and the direction that
 * the sheet starts from. Pressing a card leads to the route of that file.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useSideChoice } from '@/business/use-side-choice';
import { usePermissions, useQuery } from '@/data';
import { CONSIGNMENT_DIRECTION_SHORT, CONSIGNMENT_DIRECTIONS, CONSIGNMENT_STATUS_LABELS } from '@/domain';
import {
  CONSIGNMENT_PERMISSIONS,
  CONSIGNMENT_TONES,
  type ConsignmentSummary,
  consignments,
  WORDS,
} from '@/features/consignments/consignments-api';
import { NewConsignmentSheet } from '@/features/consignments/new-consignment-sheet';
import { sum } from '@/lib';
import { Button, EnumBadge, Explanation, joinTexts, Muted, money, QueryList, qty, RecordCard } from '@/ui';

export default function ConsignmentsScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const [direction, chips] = useSideChoice({
    label: 'Konsinye yönü',
    kinds: CONSIGNMENT_DIRECTIONS,
    labels: {
      OUT: `${CONSIGNMENT_DIRECTION_SHORT.OUT} konsinye`,
      IN: `${CONSIGNMENT_DIRECTION_SHORT.IN} konsinye`,
    },
    permissions: CONSIGNMENT_PERMISSIONS,
    testID: 'kn-dir',
  });
  const [isOpening, setOpening] = useState(false);
  // The direction is part of the query, so a press on the other chip asks for another list.
  const files = useQuery(consignments.list(direction));

  return (
    <>
      <QueryList
        query={files}
        header={
          <>
            <Explanation>
              Satıldıkça faturalanan mal: irsaliyeyle gönderin, satılanı faturalayın, satılmayanı iade alın.
            </Explanation>
            {chips}
            {files.data && <Pending files={files.data} place={WORDS[direction].place} />}
          </>
        }
        empty={{
          title: 'Konsinye dosyası yok',
          description: 'Cari başına bir dosya açıp gönderim yapın.',
        }}
        footer={
          can(CONSIGNMENT_PERMISSIONS[direction].manage) && (
            <Button label="Yeni konsinye dosyası" onPress={() => setOpening(true)} testID="kn-new" />
          )
        }
      >
        {(file) => <FileCard file={file} onPress={() => router.push(`/consignments/${file.id}`)} />}
      </QueryList>
      {isOpening && <NewConsignmentSheet direction={direction} onClose={() => setOpening(false)} />}
    </>
  );
}

/**
 * Counts open files only and works on the files it is given. Without an open one it renders
 * nothing rather than a total of zero.
 */
function Pending({ files, place }: { files: readonly ConsignmentSummary[]; place: string }) {
  const open = files.filter(({ status }) => status === 'OPEN');
  // The values are added as floating-point numbers, where 0.1 + 0.2 gives 0.30000000000000004.
  // Fixing the sum to two digits turns that into "0.30" before it is formatted.
  const value = sum(open.map(({ remainingValue }) => Number(remainingValue)));
  return open.length > 0 && <Muted>{`${place} bekleyen: ${money(value.toFixed(2))}`}</Muted>;
}

function FileCard({ file, onPress }: { file: ConsignmentSummary; onPress: () => void }) {
  const { number, currentAccountName, status, remainingQty, invoicedQty, returnedQty } = file;
  return (
    <RecordCard
      title={joinTexts(number, currentAccountName)}
      amount={money(file.remainingValue)}
      badge={<EnumBadge value={status} labels={CONSIGNMENT_STATUS_LABELS} tones={CONSIGNMENT_TONES} />}
      lines={[
        joinTexts(`Kalan ${qty(remainingQty)}`, `satılan ${qty(invoicedQty)}`, `iade ${qty(returnedQty)}`),
      ]}
      onPress={onPress}
    />
  );
}
