/*
 * Lets several stock cards be entered on one form, with a single warehouse picked for all their
 * opening quantities. The form, the card lines and the lookups come from useQuickStock; the screen
 * keeps no state of its own and lays them out. LineList gets an editor for a card and a summary
 * built from that same card, while the button below appends a fresh one through lines.updateLines.
 * Saving goes through FormScreen, which is told to stay open, so the next batch can follow on the
 * same screen.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine } from '@/business/lines/lines';
import { unitOptions } from '@/data';
import { useMayViewCosts } from '@/features/inventory/products/use-may-view-costs';
import { isNameless, newCard, useQuickStock } from '@/features/inventory/use-quick-stock';
import { useWayTo } from '@/shell/screens/can-open';
import {
  AmountField,
  Button,
  CodeField,
  DecimalField,
  Explanation,
  FieldRow,
  FormScreen,
  joinTexts,
  LinkRow,
  money,
  PickerField,
  qty,
  TextField,
  Toggle,
} from '@/ui';

export default function QuickStockScreen() {
  // The count decides both the save label and whether saving is possible: at 0 it is off, at 3 the
  // label reads "Kartları oluştur (3)". In the unit picker, value={unitIdOf(card)} must stay after
  // the spread of field('baseUnitId'), or the field's own value would replace it.
  const { form, lines, lookups, warehouses, unitIdOf, count, opened } = useQuickStock();
  // Without this right the purchase price field is left out altogether, not shown locked.
  const mayViewCosts = useMayViewCosts();
  // The link at the bottom needs both this and opened, so it stays hidden while either is missing.
  const openList = useWayTo()('/inventory/detailed');
  return (
    <FormScreen
      form={form}
      stayOpen
      saveLabel={`Kartları oluştur (${count})`}
      canSave={count > 0}
      testID="quick-stock"
    >
      <Explanation>
        Ad ve birim yeterli; kod boşsa otomatik verilir. Açılış miktarı seçili depoya devir fişiyle girer.
        Hata varsa hiçbir kart açılmaz.
      </Explanation>
      <PickerField label="Açılış miktarı deposu" source={warehouses.source} {...form.choice('warehouseId')} />
      <LineList
        {...lines}
        isBlank={isNameless}
        heading={(_card, position) => `${position}. kart`}
        summary={({ name, code, salePrice, openingQuantity, isService }, position) => ({
          title: `${position}. ${name}`,
          detail: joinTexts(code, isService ? 'Hizmet' : openingQuantity && `Açılış ${qty(openingQuantity)}`),
          value: salePrice && money(salePrice),
        })}
      >
        {(card, { field }) => (
          <>
            <TextField label="Ad" required maxLength={200} {...field('name')} />
            <FieldRow>
              <CodeField label="Kod" placeholder="Otomatik" {...field('code')} />
              <TextField label="Barkod" {...field('barcode')} />
            </FieldRow>
            <PickerField
              label="Birim"
              options={unitOptions(lookups.units)}
              source={lookups}
              {...field('baseUnitId')}
              value={unitIdOf(card)}
            />
            <FieldRow>
              {mayViewCosts && <AmountField label="Alış" {...field('purchasePrice')} />}
              <AmountField label="Satış" {...field('salePrice')} />
              {!card.isService && <DecimalField label="Açılış" {...field('openingQuantity')} />}
            </FieldRow>
            <Toggle label="Hizmet kartı (stok tutulmaz)" {...field('isService')} />
          </>
        )}
      </LineList>
      <Button
        label="+ Satır ekle"
        variant="secondary"
        onPress={() => lines.updateLines(addLine(newCard()))}
      />
      {opened && openList && (
        <LinkRow title="Detaylı stok listesine git" subtitle={opened} onPress={openList} />
      )}
    </FormScreen>
  );
}
