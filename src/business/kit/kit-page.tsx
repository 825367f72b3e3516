/*
 * Draws a gallery of the interface components under a row of tabs, with sample data written into
 * the code. KitPage keeps the chosen tab and looks its component up in PAGES; five tabs are pages
 * defined here and three are imported. The five go inside one shared Screen with a footer, while
 * the imported ones are rendered without it. Nothing is loaded or saved: Fields, Lists and Sheets
 * keep their state in hooks, Display and States have none, and many handlers are empty functions.
 * Because a tab change swaps the component, what was typed or ticked on a page is gone when the
 * user comes back.
 */
import Package from 'lucide-react-native/icons/package';
import Trash from 'lucide-react-native/icons/trash';
import Truck from 'lucide-react-native/icons/truck';
import Users from 'lucide-react-native/icons/users';
import Wallet from 'lucide-react-native/icons/wallet';
import { type ComponentType, useState } from 'react';
import { Text, View } from '@/design-system';
import { sum } from '@/lib';
import {
  AmountField,
  Badge,
  BottomSheet,
  Button,
  ButtonRow,
  CheckRow,
  Chip,
  ChoiceField,
  ColorField,
  ConfirmSheet,
  DateField,
  DecimalField,
  date,
  EmptyState,
  ErrorState,
  Explanation,
  FieldRow,
  FilterPill,
  FoldedFields,
  IconButton,
  joinTexts,
  KeyValue,
  kitStyles,
  LinkRow,
  ListGroup,
  ListItem,
  LoadingSkeleton,
  money,
  Notice,
  Panel,
  PeriodStepper,
  PickerField,
  type PickerOption,
  ProgressBar,
  RecordCard,
  Screen,
  ScrollTabs,
  SearchField,
  SecretField,
  SectionTitle,
  StatTile,
  StatTiles,
  StatusBadge,
  TagField,
  TextField,
  Toggle,
  useTickedRows,
  WeekdayField,
} from '@/ui';
import { KitPatterns } from './patterns';
import { KitReport } from './report';
import { SharedPieces } from './shared-pieces';

/**
 * The order here is the order passed to ScrollTabs. The const assertion keeps each key as a
 * literal type; without it the keys would widen to string, and neither Tab nor the record of pages
 * could tell a valid key from a misspelt one.
 */
const TABS = [
  { key: 'fields', label: 'Alanlar' },
  { key: 'display', label: 'Gösterim' },
  { key: 'lists', label: 'Listeler' },
  { key: 'states', label: 'Durumlar' },
  { key: 'sheets', label: 'Alt sayfalar' },
  { key: 'report', label: 'Rapor' },
  { key: 'patterns', label: 'Kalıplar' },
  { key: 'shared', label: 'Ortak parçalar' },
] as const;

/**
 * Derived from TABS, so a tab added there widens this union, and the compiler then asks for its
 * entry in PAGES.
 */
type Tab = (typeof TABS)[number]['key'];

/**
 * Record<Tab, ...> makes the compiler refuse a tab without a page or a page without a tab, so the
 * lookup in KitPage needs no fallback. The table is built while the module loads, before the lines
 * that define Fields and the others have been reached. That works because function declarations
 * are hoisted; turned into const arrow functions below this point, they would throw a
 * ReferenceError here.
 */
const PAGES: Record<Tab, ComponentType> = {
  fields: Fields,
  display: Display,
  lists: Lists,
  states: States,
  sheets: Sheets,
  report: KitReport,
  patterns: KitPatterns,
  shared: SharedPieces,
};

/** Every component of the kit in its states, and what the areas share. */
export default function KitPage() {
  const [tab, setTab] = useState<Tab>('fields');
  // The capital letter matters: JSX takes a lowercase tag for a built-in element name, not for a
  // variable. On a tab change React sees another component type in this place, so it unmounts the
  // old page and mounts the new one with fresh state.
  const Page = PAGES[tab];
  // These three pages are not wrapped in Screen. KitPatterns, for one, brings its own tabs and
  // whole screens, which would otherwise end up inside another screen with a second footer. A new
  // tab gets the shared Screen unless its key is added to this test.
  const isScreen = tab === 'report' || tab === 'patterns' || tab === 'shared';
  // The outer View and the tabs stay in place for every choice. Among the five wrapped tabs Screen
  // also keeps its position in the tree, so only its content is replaced; moving to or from an
  // unwrapped page mounts or unmounts Screen itself. The footer buttons have no handler.
  return (
    <View style={kitStyles.flex}>
      <ScrollTabs tabs={TABS} active={tab} onChange={setTab} />
      {isScreen ? (
        <Page />
      ) : (
        <Screen
          onRefresh={() => {}}
          footer={
            <>
              <Button label="Kaydet" />
              <Button label="Vazgeç" variant="secondary" />
            </>
          }
        >
          <Page />
        </Screen>
      )}
    </View>
  );
}

/**
 * Each name serves as both value and label, so a starting value such as the one in Fields must
 * match the spelling here exactly, dotted capital included. The order is that of the Turkish
 * alphabet, with Iğdır before İstanbul. A plain sort() compares character codes and would move
 * İstanbul and İzmir behind Trabzon.
 */
const CITIES: PickerOption[] = [
  ...['Adana', 'Ankara', 'Antalya', 'Bursa', 'Eskişehir', 'Gaziantep', 'Iğdır'],
  ...['İstanbul', 'İzmir', 'Kayseri', 'Konya', 'Mersin', 'Samsun', 'Trabzon'],
].map((label) => ({ value: label, label }));

/**
 * Unlike the cities, these options have a value apart from the label, so the state holds 'cash' or
 * 'bank' and the visible text can change without touching it.
 */
const ACCOUNTS: PickerOption[] = [
  { value: 'cash', label: 'Merkez kasa', description: 'Kasa · TRY' },
  { value: 'bank', label: 'Ziraat ticari hesap', description: 'Banka · TRY' },
];

/**
 * The keys are the values that ChoiceField works with and the texts are what it shows. Fields
 * types its state as keyof typeof KINDS, so renaming a key also means changing the starting value
 * 'customer'.
 */
const KINDS = { customer: 'Müşteri', supplier: 'Tedarikçi', other: 'Diğer' };

/**
 * A selection is a list of ids, not names: Fields starts with ['bayi'], which picks the first tag.
 * An id has to stay unique, since it is all that tells two selected tags apart.
 */
const TAGS = [
  { id: 'bayi', name: 'Bayi', color: '#2563EB' },
  { id: 'vip', name: 'VIP', color: '#B45309' },
];

/**
 * Shows the input components, most of them controlled by the state below, while the plain text
 * fields only get a default value or a placeholder. Some state is shared on purpose of display:
 * changing one control also moves the others bound to it, so an edit to one binding should be
 * checked against the rest.
 */
function Fields() {
  const [search, setSearch] = useState('kuzey');
  // Null is part of the type because this picker has allowClear. The account picker below lacks
  // that option, and its state is a plain string.
  const [city, setCity] = useState<string | null>('İstanbul');
  const [account, setAccount] = useState('');
  // Six controls share this flag: three toggles, the chip and two check rows. Both controls
  // labelled Pasif show its opposite. With the flag true they are off; switching the Pasif toggle
  // on passes true, which is stored as false, and the other four go off together.
  const [notify, setNotify] = useState(true);
  const [tagIds, setTagIds] = useState(['bayi']);
  const [kind, setKind] = useState<keyof typeof KINDS>('customer');
  // A month is held as year and month, a day further down as year, month and day. Both are text
  // rather than Date objects, so no time zone can shift them while they sit in the state.
  const [month, setMonth] = useState('2026-03');
  const [days, setDays] = useState([1, 2, 3, 4, 5]);
  const [day, setDay] = useState('2026-03-05');
  // Quantity and price are held as text, not as numbers. The folded title is put together again on
  // each render from day, price and quantity, so it follows every edit; the quantity goes in
  // unformatted, which at the start gives '12.5 adet'.
  const [quantity, setQuantity] = useState('12.5');
  const [price, setPrice] = useState('1250');
  const [color, setColor] = useState('#1F4E9C');
  return (
    <>
      <SearchField label="Carilerde ara" value={search} onChange={setSearch} />
      <View style={kitStyles.wrapRow}>
        <FilterPill label="Borçlu" onRemove={() => {}} />
        <FilterPill label="İstanbul" onRemove={() => {}} />
      </View>
      <Panel>
        <TextField label="Ünvan" required defaultValue="Kuzey Yapı Malzemeleri Ltd. Şti." />
        <TextField label="Vergi numarası" error="Vergi numarası 10 haneli olmalı" defaultValue="12345" />
        <TextField label="E-posta" hint="Ekstreler bu adrese gider." placeholder="ad@firma.com" />
        <PickerField label="İl" required value={city} options={CITIES} onChange={setCity} allowClear />
        <PickerField
          label="Kasa veya banka"
          value={account}
          options={ACCOUNTS}
          onChange={setAccount}
          error="Hesap seçin"
        />
        <PickerField
          label="Proje"
          value={null}
          options={[]}
          onChange={() => {}}
          empty="Henüz proje yok. Proje ekranında ekleyin."
        />
        <PickerField label="Para birimi" value={null} options={[]} onChange={() => {}} disabled />
        <ChoiceField label="Tür" labels={KINDS} value={kind} onChange={setKind} />
        <TagField tags={TAGS} value={tagIds} onChange={setTagIds} />
        <TextField label="Not" multiline placeholder="İsteğe bağlı" />
        <Toggle
          label="Vade hatırlatması"
          hint="Vadesinden üç gün önce bildirim gelir."
          value={notify}
          onChange={setNotify}
        />
        <Toggle label="Pasif" value={!notify} onChange={(value) => setNotify(!value)} />
        <Toggle label="Kapalı fatura" value={notify} onChange={setNotify} />
      </Panel>
      <FoldedFields title="Teslim ve fiyat" holds={joinTexts(date(day), money(price), `${quantity} adet`)}>
        <DateField label="Teslim tarihi" value={day} onChange={setDay} />
        <FieldRow>
          <DecimalField label="Miktar" value={quantity} onChange={setQuantity} />
          <AmountField label="Birim fiyat" value={price} onChange={setPrice} />
        </FieldRow>
      </FoldedFields>
      <Panel>
        <PeriodStepper value={month} onChange={setMonth} />
        <WeekdayField label="Çalışma günleri" value={days} onChange={setDays} />
        <SecretField label="Şifre (değiştirmek için girin)" stored />
        <ColorField label="Vurgu rengi" value={color} onChange={setColor} />
      </Panel>
      <View style={kitStyles.wrapRow}>
        <Chip checkable label="Hatırlat" selected={notify} onPress={() => setNotify(!notify)} />
      </View>
      <ListGroup iconInset={false}>
        <CheckRow label="Vade hatırlatması" checked={notify} onPress={() => setNotify(!notify)} />
        <CheckRow label="Pasif" checked={!notify} onPress={() => setNotify(!notify)} />
      </ListGroup>
      <SectionTitle>Düğmeler</SectionTitle>
      <Button label="Tahsilat ekle" />
      <Button label="Düzenle" variant="secondary" />
      <Button label="Sil" variant="danger" />
      <Button label="İptal et" variant="quietDanger" />
      <Button label="Ödeme al" size="large" />
      <Button label="Kaydet" loading />
      <Button label="Düzenle" variant="secondary" loading />
      <Button label="Gönder" disabled />
      <ButtonRow>
        <Button label="Tahsilat" variant="secondary" />
        <Button label="Ödeme" variant="secondary" />
        <Button label="Gider" variant="secondary" />
        <Button label="Virman" variant="secondary" />
      </ButtonRow>
      <View style={kitStyles.row}>
        <IconButton label="Azalt" glyph="−" onPress={() => {}} />
        <Text style={kitStyles.strong}>12</Text>
        <IconButton label="Artır" glyph="+" onPress={() => {}} />
        <IconButton label="Önceki ay" glyph="‹" onPress={() => {}} />
        <IconButton label="Sonraki ay" glyph="›" onPress={() => {}} />
        <IconButton label="Kaldır" glyph="✕" onPress={() => {}} disabled />
      </View>
    </>
  );
}

/**
 * Needs no state, since the amounts are finished texts and are not passed through money. The
 * sample document adds up: 20 percent of 10.783,33 is 2.156,67 after rounding, and together they
 * make 12.940,00, so a change to one figure means changing the others. A value may also be a
 * number, as in the tile with 7, or an element, as in the row that holds a StatusBadge.
 */
function Display() {
  return (
    <>
      <StatTiles>
        <StatTile label="Toplam alacak" value="₺1.254.300,00" hint="42 cari" onPress={() => {}} />
        <StatTile label="Geciken" value="₺86.420,50" hint="3 gecikmiş" tone="error" onPress={() => {}} />
        <StatTile label="Kritik stok" value={7} tone="warning" />
        <StatTile label="Bugünkü satış" value="₺12.940,00" />
      </StatTiles>
      <Explanation>
        Uzun bir açıklama, dokunana kadar iki satırdan fazla tutmaz ve listeyi aşağı itmez.
      </Explanation>
      <SectionTitle action={<Button label="Tümü" variant="secondary" />}>Son belge</SectionTitle>
      <Panel>
        <View style={[kitStyles.row, { justifyContent: 'space-between' }]}>
          <Text style={kitStyles.strong}>SAT-2025-000128</Text>
          <StatusBadge label="Onaylandı" tone="success" />
        </View>
        <Text style={kitStyles.muted}>12.03.2025 · Kuzey Yapı Malzemeleri</Text>
        <KeyValue label="Ara toplam" value="₺10.783,33" />
        <KeyValue label="KDV" value="₺2.156,67" />
        <KeyValue label="Genel toplam" value="₺12.940,00" emphasize />
        <KeyValue label="Teslimat adresi" value="Organize Sanayi Bölgesi 4. Cadde No: 18 Nilüfer / Bursa" />
        <KeyValue label="Tahsilat" value={<StatusBadge label="Kısmi" tone="warning" />} />
      </Panel>
      <View style={kitStyles.wrapRow}>
        <Badge label="Onaylandı" tone="success" />
        <Badge label="Bekliyor" tone="warning" />
        <Badge label="İptal" tone="error" />
        <Badge label="Taslak" tone="info" />
        <Badge label="Pasif" />
      </View>
      <ProgressBar label="Eğitim ilerlemesi" percent={45} />
      <Notice>Kurlar her sabah 09.00'da yenilenir.</Notice>
      <Notice tone="success">Belge kaydedildi.</Notice>
      <Notice tone="warning">Bu carinin risk limiti aşıldı: ₺50.000,00 limit, ₺62.300,00 bakiye.</Notice>
      <Notice tone="error">Kayıt sırasında bir sorun oluştu.</Notice>
    </>
  );
}

/**
 * Interest is a number because Lists adds it up before formatting. The array sits outside the
 * component, so each render hands the hook the same rows instead of new copies.
 */
const INVOICES = [
  { id: '1', account: 'Kuzey Yapı', interest: 412.5 },
  { id: '2', account: 'Ada Mimarlık', interest: 96 },
];

/**
 * Pairs a small selectable list, whose button follows the selection, with fixed cards and rows
 * showing long texts, badges, destructive actions and entries without icons.
 */
function Lists() {
  // The hook gives back the ticked invoices themselves, not their keys, which lets the button read
  // interest from them. The props from tick are spread onto each card and link it to the
  // selection. With both rows ticked the button counts 2 and totals 412.5 + 96 = 508.5; with only
  // the first it counts 1 and totals 412.5; with none it is disabled.
  const { ticked, tick } = useTickedRows(INVOICES, { keyOf: ({ id }) => id, isTickedFirst: () => true });
  return (
    <>
      {INVOICES.map((invoice) => (
        <RecordCard
          key={invoice.id}
          title={invoice.account}
          amount={money(invoice.interest)}
          {...tick(invoice)}
        />
      ))}
      <Button
        label={`Vade farkı faturası kes (${ticked.length}) · ${money(sum(ticked.map(({ interest }) => interest)))}`}
        disabled={ticked.length === 0}
      />
      <RecordCard
        title="Defne Konutları Site Yönetimi"
        amount={money(67450)}
        badge={<StatusBadge label="Gönderildi" tone="info" />}
        lines={['EAR2026000000002 · e-Arşiv Fatura', 'Kaynak SFT000212']}
        onPress={() => {}}
        actions={[
          { label: 'XML paylaş', onPress: () => {} },
          { label: 'Kabul edildi', onPress: () => {} },
          { label: 'Reddedildi', onPress: () => {} },
          { label: 'İptal et', destructive: true, onPress: () => {} },
        ]}
      />
      <RecordCard
        title="Toptan"
        small
        actions={[
          { label: 'Düzenle', onPress: () => {} },
          { label: 'Sil', destructive: true, onPress: () => {} },
        ]}
      />
      <ListGroup title="Ticari işlemler" footer="Satırlara dokunarak ayrıntıya gidin.">
        <ListItem
          icon={Users}
          tone="blue"
          title="Cariler"
          subtitle="Müşteri ve tedarikçiler"
          onPress={() => {}}
        />
        <ListItem icon={Wallet} tone="green" title="Kasa" value="₺24.180,00" onPress={() => {}} />
        <ListItem
          icon={Truck}
          tone="teal"
          title="Sevkiyatlar ve taşıyıcı firmalarla yapılan anlaşmaların tümü"
          subtitle="Uzun metinler en çok iki satır tutar, sonra kesilir; satır yüksekliği buna göre büyür ve ikon ortada kalır."
          right={<Badge label="3" tone="error" />}
          onPress={() => {}}
        />
        <ListItem icon={Trash} title="Hesabı sil" destructive onPress={() => {}} />
      </ListGroup>
      <ListGroup title="Cihaz" iconInset={false}>
        <ListItem title="Sürüm" value="1.0.0" />
        <ListItem title="Son eşitleme" subtitle="Bugün 14:32" />
      </ListGroup>
      <LinkRow
        icon={Package}
        tone="amber"
        title="Rezervasyonlar"
        subtitle="Siparişe ayrılmış stoklar"
        onPress={() => {}}
      />
      <LinkRow title="Yardım" onPress={() => {}} right={<Badge label="Yeni" tone="info" />} />
    </>
  );
}

/**
 * ErrorState appears twice, once plain and once with the offline flag and its own message. The
 * retry handlers do nothing, so both stay on the page however often they are pressed.
 */
function States() {
  return (
    <>
      <LoadingSkeleton />
      <EmptyState title="Henüz cari yok" description="İlk müşterinizi ekleyerek başlayın." />
      <Panel>
        <ErrorState message="Sunucu yanıt vermedi." onRetry={() => {}} />
      </Panel>
      <Panel>
        <ErrorState
          offline
          message="İnternet bağlantısı yok. Bağlantı gelince yeniden deneyin."
          onRetry={() => {}}
        />
      </Panel>
    </>
  );
}

function Sheets() {
  // One value serves both sheets, so at most one of them can be visible, and null means neither
  // is. Two separate booleans would allow both at once.
  const [open, setOpen] = useState<'form' | 'confirm' | null>(null);
  // Every way out of either sheet ends here, the save and confirm buttons included. Confirming
  // therefore cancels no document and drops the reason that was typed; it only hides the sheet.
  const close = () => setOpen(null);
  // Both sheets are always rendered and are shown or hidden through visible, rather than being
  // added and removed. In the form the labels double as React keys, so a label may appear only
  // once in that list.
  return (
    <>
      <Button label="Uzun form" onPress={() => setOpen('form')} />
      <Button label="Onay" variant="danger" onPress={() => setOpen('confirm')} />
      <BottomSheet
        visible={open === 'form'}
        title="Yeni adres"
        onClose={close}
        error="Adres kaydedilemedi. Yeniden deneyin."
        footer={<Button label="Kaydet" onPress={close} />}
      >
        {['Başlık', 'İl', 'İlçe', 'Mahalle', 'Cadde', 'Sokak', 'Kapı', 'Posta kodu', 'Tarif', 'Not'].map(
          (label) => (
            <TextField key={label} label={label} />
          ),
        )}
      </BottomSheet>
      <ConfirmSheet
        visible={open === 'confirm'}
        title="Belge iptal edilsin mi?"
        description="SAT-2025-000128 iptal edilir ve stok hareketleri geri alınır."
        confirmLabel="İptal et"
        destructive
        reasonLabel="İptal nedeni"
        reasonMinLength={3}
        onCancel={close}
        onConfirm={close}
      />
    </>
  );
}
