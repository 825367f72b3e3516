/*
 * Gives a menu item its icon and colour tone from nothing but its key. The table is written in
 * groups by tone, toned turns each group into key and value pairs, and one Map built at load time
 * holds them all. iconForItem reads that Map and is the one thing exported, so callers get an
 * answer for unknown keys too. Each icon comes from its own module path, which means that a new
 * entry in the table also needs its import here. Local names mostly follow the path, but Receipt
 * is the variant with the Turkish lira sign.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import ArrowRightLeft from 'lucide-react-native/icons/arrow-right-left';
import Banknote from 'lucide-react-native/icons/banknote';
import Barcode from 'lucide-react-native/icons/barcode';
import Blocks from 'lucide-react-native/icons/blocks';
import BookOpen from 'lucide-react-native/icons/book-open';
import BookOpenCheck from 'lucide-react-native/icons/book-open-check';
import Boxes from 'lucide-react-native/icons/boxes';
import BuildingComplex from 'lucide-react-native/icons/building-complex';
import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import CalendarRange from 'lucide-react-native/icons/calendar-range';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import ChartPie from 'lucide-react-native/icons/chart-pie';
import CheckCheck from 'lucide-react-native/icons/check-check';
import CircleDollarSign from 'lucide-react-native/icons/circle-dollar-sign';
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import ClipboardPen from 'lucide-react-native/icons/clipboard-pen';
import Clock from 'lucide-react-native/icons/clock';
import CloudOff from 'lucide-react-native/icons/cloud-off';
import Coins from 'lucide-react-native/icons/coins';
import CreditCard from 'lucide-react-native/icons/credit-card';
import DatabaseBackup from 'lucide-react-native/icons/database-backup';
import Factory from 'lucide-react-native/icons/factory';
import FileCode from 'lucide-react-native/icons/file-code';
import FileInput from 'lucide-react-native/icons/file-input';
import FilePenLine from 'lucide-react-native/icons/file-pen-line';
import FileSpreadsheet from 'lucide-react-native/icons/file-spreadsheet';
import FileText from 'lucide-react-native/icons/file-text';
import FingerprintPattern from 'lucide-react-native/icons/fingerprint-pattern';
import Gem from 'lucide-react-native/icons/gem';
import Globe from 'lucide-react-native/icons/globe';
import HandCoins from 'lucide-react-native/icons/hand-coins';
import IdCard from 'lucide-react-native/icons/id-card';
import Key from 'lucide-react-native/icons/key';
import Landmark from 'lucide-react-native/icons/landmark';
import Layers from 'lucide-react-native/icons/layers';
import Link from 'lucide-react-native/icons/link';
import ListChecks from 'lucide-react-native/icons/list-checks';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import MapPinned from 'lucide-react-native/icons/map-pinned';
import Megaphone from 'lucide-react-native/icons/megaphone';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import Package from 'lucide-react-native/icons/package';
import PackageOpen from 'lucide-react-native/icons/package-open';
import PackageSearch from 'lucide-react-native/icons/package-search';
import Palette from 'lucide-react-native/icons/palette';
import Percent from 'lucide-react-native/icons/percent';
import Printer from 'lucide-react-native/icons/printer';
import QrCode from 'lucide-react-native/icons/qr-code';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Receipt from 'lucide-react-native/icons/receipt-turkish-lira';
import Repeat from 'lucide-react-native/icons/repeat';
import RotateCcwClock from 'lucide-react-native/icons/rotate-ccw-clock';
import Ruler from 'lucide-react-native/icons/ruler';
import Scale from 'lucide-react-native/icons/scale';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import ScrollText from 'lucide-react-native/icons/scroll-text';
import Settings from 'lucide-react-native/icons/settings';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import ShieldMinus from 'lucide-react-native/icons/shield-minus';
import ShoppingCart from 'lucide-react-native/icons/shopping-cart';
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import SquareKanban from 'lucide-react-native/icons/square-kanban';
import Store from 'lucide-react-native/icons/store';
import Tag from 'lucide-react-native/icons/tag';
import Tags from 'lucide-react-native/icons/tags';
import Target from 'lucide-react-native/icons/target';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import Truck from 'lucide-react-native/icons/truck';
import Upload from 'lucide-react-native/icons/upload';
import UserCog from 'lucide-react-native/icons/user-cog';
import Users from 'lucide-react-native/icons/users';
import Wallet from 'lucide-react-native/icons/wallet';
import Warehouse from 'lucide-react-native/icons/warehouse';
import Webhook from 'lucide-react-native/icons/webhook';
import Workflow from 'lucide-react-native/icons/workflow';
import Wrench from 'lucide-react-native/icons/wrench';
import type { IconTone, IconType } from '@/ui';

/**
 * MenuRow spreads this object straight into ListItem, so the two field names are also the names of
 * that component's props; renaming one here means changing the row as well. The pair travels
 * together, so an icon found in the table always comes with the tone of its group.
 */
type MenuIcon = { icon: IconType; tone: IconTone };

/**
 * Spreads one tone over a group, so that { loans: HandCoins } under 'red' becomes ['loans', {
 * icon: HandCoins, tone: 'red' }]. The annotated return type keeps each pair a tuple; without it
 * TypeScript would infer an array of mixed values, which the Map constructor doesn't accept. The
 * keys are plain strings, so a misspelt one compiles and its item quietly shows the fallback. All
 * groups end in a single Map, where a key repeated under a second tone would replace the first
 * entry without an error. Moving an item to another colour therefore means moving its line, not
 * copying it.
 */
const toned = (tone: IconTone, icons: Record<string, IconType>) =>
  Object.entries(icons).map(([key, icon]): [string, MenuIcon] => [key, { icon, tone }]);

/** By the key of a menu item. */
const MENU_ICONS = new Map([
  ...toned('red', {
    loans: HandCoins,
    sales: ReceiptText,
    crm: Target,
    'crm-activities': MessageCircle,
    'crm-visits': MapPinned,
    'business-search': MapPin,
    retail: ScanBarcode,
    'retail-sales': ReceiptText,
    campaigns: Percent,
    'price-check': Tag,
    'late-interest': CalendarClock,
  }),
  ...toned('blue', {
    'current-accounts': Users,
    'current-account-import': Upload,
    'current-account-balances': Scale,
    'current-account-categories': Layers,
    'account-summary': ScrollText,
    'report-current-account-movements': ArrowLeftRight,
    'report-invoice-lines': FileText,
    'sales-reps': IdCard,
    tasks: ListChecks,
    'tasks-board': SquareKanban,
    'tasks-calendar': CalendarDays,
    dashboard: Boxes,
    products: Package,
    'inventory-detailed': FileSpreadsheet,
    movements: ArrowLeftRight,
    warehouses: Warehouse,
    transfers: Truck,
    'daily-activity': RotateCcwClock,
    approvals: CheckCheck,
    'purchase-requests': ClipboardPen,
    'trade-files': Globe,
  }),
  ...toned('green', {
    'payment-plans': CalendarDays,
    'report-customer-sales': ChartColumn,
    'report-invoice-profitability': ChartPie,
    cash: Wallet,
    'cash-bulk': HandCoins,
    'cash-handover': Coins,
    'payment-links': Link,
    'payment-subscriptions': Repeat,
    'crm-inbox': MessageSquareText,
    'crm-goals': TrendingUp,
    'product-form': Package,
    'quick-stock': Upload,
    counts: ClipboardCheck,
    'import-export': FileSpreadsheet,
    'stock-value': CircleDollarSign,
    'cash-forecast': TrendingUp,
    'profit-loss': ChartColumn,
    'collection-report': HandCoins,
    quality: ShieldCheck,
  }),
  ...toned('amber', {
    'report-stock-turnover': RotateCcwClock,
    'report-stock-inventory': ClipboardList,
    'report-stock-counts': ClipboardCheck,
    'report-stock-movements': ArrowLeftRight,
    'report-stock-balances': Boxes,
    'card-warehouses': Package,
    'income-expense': Receipt,
    'invoice-tracking': Clock,
    reminders: CalendarCheck,
    ecommerce: Store,
    'ecommerce-channels': Workflow,
    'ecommerce-report': ChartColumn,
    'stock-vouchers': ReceiptText,
    reservations: PackageSearch,
    'low-stock': PackageSearch,
    'vat-report': Percent,
    expenses: ReceiptText,
    'exchange-differences': ArrowLeftRight,
    'bulk-prices': TrendingUp,
    'expense-vouchers': Receipt,
  }),
  ...toned('violet', {
    'report-order-lines': ListChecks,
    'report-order-stock': PackageSearch,
    'saved-reports': Mail,
    'report-builder': Blocks,
    projects: Layers,
    purchases: ShoppingCart,
    'purchase-suggestions': PackageSearch,
    recurring: Repeat,
    'mail-center': Mail,
    'sms-center': Megaphone,
    personnel: IdCard,
    'hr-leaves': CalendarDays,
    'hr-attendance': ClipboardCheck,
    'time-clock': FingerprintPattern,
    'hr-payroll': Wallet,
    'grouped-products': Boxes,
    'grouped-product-form': Tags,
    'price-lists': Tags,
    'production-capacity': CalendarRange,
    'production-routings': Workflow,
    consignments: PackageOpen,
  }),
  ...toned('slate', {
    'report-company-status': BuildingComplex,
    'settings-branches': MapPin,
    'fixed-assets': Gem,
    'ubl-import': FileCode,
    edocuments: FileText,
    contracts: FilePenLine,
    'retail-settings': SlidersHorizontal,
    production: Factory,
    'production-boms': Layers,
    'production-general': Factory,
    'production-sheet': Layers,
    'qr-labels': QrCode,
    categories: Layers,
    brands: Tags,
    units: Ruler,
    'tax-rates': Percent,
    'scanner-devices': Barcode,
    'thermal-settings': Printer,
    'accounting-entries': BookOpen,
    'accounting-accounts': ListChecks,
    'accounting-integration': FileInput,
    'accounting-edefter': BookOpenCheck,
    'accounting-journal-book': BookOpen,
    'accounting-ledger': ScrollText,
    'accounting-trial-balance': Scale,
    'accounting-balance-sheet': ChartPie,
    'accounting-income-statement': ChartColumn,
    'accounting-ba-bs': FileText,
    company: BuildingComplex,
    users: UserCog,
    roles: ShieldCheck,
    'approval-rules': ShieldCheck,
    'data-backup': DatabaseBackup,
    'access-control': ShieldMinus,
    integrations: Webhook,
    migration: ArrowRightLeft,
    'production-work-centers': Factory,
    'api-keys': Key,
    'audit-logs': RotateCcwClock,
    branches: MapPin,
    'fiscal-periods': CalendarDays,
    customization: Palette,
    automations: Workflow,
    'custom-fields': SlidersHorizontal,
    messaging: MessageSquareText,
    payments: CreditCard,
    'google-maps': MapPin,
    'edocument-settings': FileText,
    print: Printer,
    offline: CloudOff,
    leads: Megaphone,
  }),
  ...toned('teal', {
    'report-bank-balances': Landmark,
    'report-cash-balances': Coins,
    departments: BuildingComplex,
    'currency-rates': CircleDollarSign,
    cheques: Banknote,
    'bank-reconciliation': Landmark,
    service: Wrench,
    'service-devices': Barcode,
    'service-fault-types': ClipboardList,
    'service-report': ChartColumn,
    'services-expenses': Wrench,
    vehicles: Truck,
    'vehicle-stock-control': ScanBarcode,
    'cheque-report': Banknote,
    'currency-position': CircleDollarSign,
    budgets: Target,
    shipments: Truck,
  }),
]);

/** The icon of a menu item, or else the fallback, as a rule the icon of its section. */
export const iconForItem = (key: string, fallback: IconType = Settings): MenuIcon =>
  MENU_ICONS.get(key) ??
  // The menu gives the settings items their own prefix.
  MENU_ICONS.get(key.replace(/^admin-/, '')) ?? { icon: fallback, tone: 'slate' };
