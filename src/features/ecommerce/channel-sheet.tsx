/*
 * Edits a sales channel or creates a new one in a single sheet. useEditForm turns the record into
 * form values, checks them against the schema and turns them back into a request, which goes to
 * saveChannel with or without an id. Choosing a platform takes a path of its own, because it may
 * rename the channel and may cost it its saved connection.
 */
import { CurrentAccountField } from '@/business/current-account-field';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { entryOf } from '@/data';
import {
  ECOMMERCE_PLATFORM_LABELS,
  type EcommercePlatform,
  upsertEcommerceChannelRequestSchema,
} from '@/domain';
import {
  Chip,
  ChipRow,
  FieldRow,
  FormSheet,
  labelOptions,
  PickerField,
  RateField,
  showAlert,
  TextField,
  Toggle,
  useEditForm,
} from '@/ui';
import { type EcommerceChannel, ecommerceApi } from './ecommerce-api';

/**
 * Used twice: for the chips, and by isUnnamed to recognise a name that is merely a platform's
 * label.
 */
const PLATFORMS = labelOptions(ECOMMERCE_PLATFORM_LABELS);

/** Whether nobody has given the channel a name of its own. */
const isUnnamed = (name: string) => !name.trim() || PLATFORMS.some(({ label }) => label === name);

type Values = {
  name: string;
  platform: EcommercePlatform;
  commissionRate: string;
  priceMarkup: string;
  /** The whole account, whose name the field shows. */
  currentAccountId: NonNullable<EcommerceChannel['currentAccount']> | null;
  /**
   * An empty string means that no warehouse is chosen, which the picker shows as all warehouses.
   */
  warehouseId: string;
  isActive: boolean;
};

/**
 * The name is the label of the platform beside it, so isUnnamed holds and choosing another
 * platform renames the channel. Change the two together.
 */
const newChannel: Values = {
  name: ECOMMERCE_PLATFORM_LABELS.TRENDYOL,
  platform: 'TRENDYOL',
  commissionRate: '0',
  priceMarkup: '0',
  currentAccountId: null,
  warehouseId: '',
  isActive: true,
};

/** The keys of a marketplace are of no use at another one, and the service forgets them. */
const confirmDisconnect = (platform: string, change: () => void) =>
  showAlert(
    'Platform değişsin mi?',
    `Kaydettiğinizde ${platform} API bağlantısı ve anahtarları silinir; yeniden girmeniz gerekir.`,
    [
      { text: 'Vazgeç', style: 'cancel' },
      { text: 'Değiştir', style: 'destructive', onPress: change },
    ],
  );

type ChannelSheetProps = {
  /** Null for a new one. */
  channel: EcommerceChannel | null;
  onClose: () => void;
};

export function ChannelSheet({ channel, onClose }: ChannelSheetProps) {
  const warehouses = useWarehouseChoices();
  const form = useEditForm({
    record: channel,
    query: channel && entryOf(ecommerceApi.channels(), channel.id),
    initialValues: newChannel,
    // Converts just the two fields whose shape differs: the account stays a whole object, or null
    // when absent, and the warehouse is reduced to its id.
    toValues: ({ currentAccount, warehouse }) => ({
      currentAccountId: currentAccount ?? null,
      warehouseId: warehouse?.id ?? '',
    }),
    choices: { warehouseId: warehouses.options },
    schema: upsertEcommerceChannelRequestSchema,
    // The reverse of toValues. An emptied rate becomes '0', and the account shrinks to its id, or
    // undefined when none is chosen. The channel named here is the rest of the form values and
    // hides the component's prop of that name.
    toRequest: ({ currentAccountId: account, commissionRate, priceMarkup, ...channel }) => ({
      ...channel,
      commissionRate: commissionRate || '0',
      priceMarkup: priceMarkup || '0',
      currentAccountId: account?.id,
    }),
    // Without an id saveChannel posts a new channel; with one it puts to the existing channel.
    create: (request) => ecommerceApi.saveChannel(undefined, request),
    update: (request, { id }) => ecommerceApi.saveChannel(id, request),
    success: 'Kanal kaydedildi.',
    fallback: 'Kanal kaydedilemedi.',
  });
  const { name, platform } = form.values;
  const choosePlatform = (value: EcommercePlatform, label: string) => {
    // Reads the name from the form's current values, since the user may answer the dialog later. A
    // name that is empty or a platform's label follows the choice; one of the user's own stays.
    const choose = () =>
      form.setValues(({ name }) => ({ platform: value, name: isUnnamed(name) ? label : name }));
    // Asks only when a saved connection is at stake and the form still shows the saved platform.
    // After a confirmed move from the saved platform to a second, going on to a third or back
    // again asks nothing more. Pressing the platform already selected doesn't ask either.
    if (channel?.integration.configured && platform === channel.platform && value !== platform) {
      confirmDisconnect(ECOMMERCE_PLATFORM_LABELS[platform], choose);
    } else choose();
  };

  return (
    <FormSheet
      title={form.record ? 'Kanalı düzenle' : 'Yeni satış kanalı'}
      form={form}
      canSave={name.trim() !== ''}
      saveLabel={channel ? 'Kaydet' : 'Kanal ekle'}
      onClose={onClose}
    >
      <ChipRow label="Platform" role="radiogroup">
        {PLATFORMS.map(({ value, label }) => (
          <Chip
            key={value}
            label={label}
            selected={value === platform}
            onPress={() => choosePlatform(value, label)}
          />
        ))}
      </ChipRow>
      <TextField label="Kanal adı" required maxLength={120} {...form.field('name')} />
      <FieldRow>
        <RateField label="Komisyon %" {...form.field('commissionRate')} />
        <RateField label="Kanal fiyat farkı %" {...form.field('priceMarkup')} />
      </FieldRow>
      <CurrentAccountField
        label="Faturalanacak cari (ör. “Trendyol Müşterileri”)"
        required={false}
        currency="TRY"
        {...form.field('currentAccountId')}
      />
      <PickerField
        label="Gönderim deposu"
        placeholder="Tüm depolar (stok için)"
        allowClear
        {...form.choice('warehouseId')}
        error={warehouses.error}
      />
      {channel && <Toggle label="Aktif" {...form.field('isActive')} />}
    </FormSheet>
  );
}
