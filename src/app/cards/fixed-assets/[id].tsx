/*
 * Shows one fixed asset with its value figures, master data and depreciation table, and offers the
 * steps its status allows. An active asset can be edited, sold or scrapped; one in any other
 * status can have its disposal undone. Editing and disposal open a sheet over the page, while
 * undoing runs straight from the button. The figures at the top change with the status too, from
 * this year's depreciation to the gain or loss on disposal.
 */
import Pencil from 'lucide-react-native/icons/pencil';
import Undo from 'lucide-react-native/icons/undo-2';
import { useState } from 'react';
import { Permission, usePermissions } from '@/data';
import { FIXED_ASSET_METHOD_LABELS, FIXED_ASSET_STATUS_LABELS } from '@/domain';
import { type FixedAssetDetail, fixedAssets } from '@/features/cards/assets-and-loans-api';
import { DisposalSheet } from '@/features/cards/disposal-sheet';
import { FixedAssetSheet, yearText } from '@/features/cards/fixed-asset-sheet';
import {
  date,
  EnumBadge,
  joinTexts,
  KeyValues,
  money,
  Panel,
  RecordRoute,
  RecordScreen,
  ReportRow,
  SectionTitle,
  StatTile,
  StatTiles,
  useAction,
  useToday,
} from '@/ui';

export default function FixedAssetScreen() {
  return <RecordRoute read={fixedAssets.get}>{(asset) => <FixedAssetPage asset={asset} />}</RecordRoute>;
}

/**
 * The page works from the loaded asset and keeps no copy of its fields; its own state is limited
 * to which sheet is open. The disposal entry is filled in just when there is a disposal date, and
 * then joins that date with the amount.
 */
function FixedAssetPage({ asset }: { asset: FixedAssetDetail }) {
  // Used as text: the first four characters are the year, which is compared with the schedule's
  // year as text to set the current row in bold. For "2024-05-17" the row of 2024 stands out.
  const today = useToday();
  const { id, code, name, status, currency, disposalDate } = asset;
  // Splits the actions into two sets that cannot appear together: edit and disposal for an active
  // asset, undo for the rest.
  const isUsed = status === 'ACTIVE';
  const { canAny } = usePermissions();
  // Having one of the two permissions is enough. Without either, the three actions are all left
  // out and the page is for reading.
  const mayManage = canAny([Permission.CASH_MANAGE, Permission.SETTINGS_UPDATE]);
  const { busy, run } = useAction();
  // One value for both sheets means that they cannot be open at the same time; undefined means
  // that none is.
  const [open, setOpen] = useState<'edit' | 'disposal'>();
  const close = () => setOpen(undefined);
  // Goes through run so that the button shows as busy while the call is under way. It opens no
  // sheet and asks nothing first, so a press starts the call at once.
  const undo = () =>
    run('undo', () => fixedAssets.undo(id), {
      success: 'Çıkış geri alındı.',
    });

  return (
    <RecordScreen
      title={name}
      subtitle={code}
      badge={<EnumBadge value={status} labels={FIXED_ASSET_STATUS_LABELS} tones={{ ACTIVE: 'success' }} />}
      actions={[
        mayManage && isUsed && { label: 'Düzenle', icon: Pencil, onPress: () => setOpen('edit') },
        mayManage &&
          isUsed && { label: 'Sat / hurdaya ayır', destructive: true, onPress: () => setOpen('disposal') },
        mayManage && !isUsed && { label: 'Çıkışı geri al', icon: Undo, busy: busy !== null, onPress: undo },
      ]}
    >
      <Figures asset={asset} />
      <Panel>
        <KeyValues
          values={{
            Sınıf: asset.category,
            'Marka / model': asset.brandModel,
            'Seri no': asset.serialNumber,
            Yer: asset.location,
            Şube: asset.branchName,
            Departman: asset.departmentName,
            Zimmet: asset.employeeName,
            Edinim: date(asset.acquisitionDate),
            Yöntem: joinTexts(
              FIXED_ASSET_METHOD_LABELS[asset.method],
              `${asset.usefulLifeYears} yıl`,
              asset.prorateFirstYear && 'kıst',
            ),
            Çıkış: disposalDate && joinTexts(date(disposalDate), money(asset.disposalAmount, currency)),
          }}
        />
      </Panel>
      <Panel>
        <SectionTitle>Amortisman tablosu</SectionTitle>
        {asset.schedule.map(({ year, months, depreciation, closing }) => (
          <ReportRow
            key={year}
            title={yearText(year, months)}
            values={[
              ['Amortisman', money(depreciation, currency)],
              ['Net değer', money(closing, currency)],
            ]}
            strong={String(year) === today.slice(0, 4)}
          />
        ))}
      </Panel>
      {open === 'edit' && <FixedAssetSheet asset={asset} onClose={close} />}
      {open === 'disposal' && <DisposalSheet asset={asset} onClose={close} />}
    </RecordScreen>
  );
}

/**
 * The first tile, net book value over cost, is shown in either case. The second depends on the
 * status: an active asset has this year's depreciation with the accumulated sum as hint, and
 * others have the gain or loss, in the error tone when it is below zero. A result of exactly 0 is
 * not a loss and stays neutral.
 */
function Figures({ asset }: { asset: FixedAssetDetail }) {
  const { status, currency, cost, netBookValue, accumulatedDepreciation, disposalGainLoss } = asset;
  // Names the year in the tile's label, so "2024-05-17" gives "2024 amortismanı". The amount
  // itself comes ready on the asset and is not worked out from this year.
  const thisYear = useToday().slice(0, 4);
  return (
    <StatTiles>
      <StatTile
        label="Net defter değeri"
        value={money(netBookValue, currency)}
        hint={`Maliyet ${money(cost, currency)}`}
      />
      {status === 'ACTIVE' ? (
        <StatTile
          label={`${thisYear} amortismanı`}
          value={money(asset.currentYearDepreciation, currency)}
          hint={`Birikmiş ${money(accumulatedDepreciation, currency)}`}
        />
      ) : (
        <StatTile
          label="Satış kâr / zararı"
          value={money(disposalGainLoss, currency)}
          tone={Number(disposalGainLoss) < 0 ? 'error' : undefined}
        />
      )}
    </StatTiles>
  );
}
