/** For tests alone: holds what the screens show and do against what is written down of them. */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { useFakeTime } from '@/data/testing';
import type { screens } from '../screens';
import { screenDescriber } from './describe-screens';
import { type Prepare, startMarkedApp } from './marked-app';

// Whoever shares a file learns that it failed.
jest.mock('expo-sharing', () => ({
  isAvailableAsync: async () => true,
  shareAsync: async () => Promise.reject(new Error('No app takes it.')),
}));

// Lists draw their first rows at once, and the others as they come into sight.
jest.mock('@react-native/virtualized-lists/Lists/VirtualizedListProps', () => ({
  ...jest.requireActual('@react-native/virtualized-lists/Lists/VirtualizedListProps'),
  initialNumToRenderOrDefault: () => 60,
}));

type Part =
  | 'accounts'
  | 'cards'
  | 'company'
  | 'finance'
  | 'goods'
  | 'home'
  | 'people'
  | 'production'
  | 'sales'
  | 'stock';

/** Each part has a test file of its own, so that they run side by side. */
const partOf: Readonly<Record<keyof typeof screens, Part>> = {
  accounting: 'production',
  cards: 'cards',
  consignments: 'sales',
  crm: 'sales',
  'current-accounts': 'accounts',
  'e-documents': 'sales',
  ecommerce: 'sales',
  finance: 'finance',
  hr: 'people',
  inventory: 'stock',
  personnel: 'people',
  platform: 'company',
  production: 'production',
  'purchase-requests': 'production',
  quality: 'production',
  reports: 'people',
  retail: 'sales',
  service: 'people',
  settings: 'company',
  tasks: 'home',
  'trade-files': 'production',
};

/** What stands before the sign-in, and mere lists of ways, have tests of their own. */
const LEFT_OUT =
  /^(index|training|apps|dev\/.*|\+.*|\(tabs\)\/(menu|reports|transactions)|login|register|verify-email|(forgot|reset)-password|accept-invitation)$/;

const routes = readdirSync(join(__dirname, '../../app'), { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.tsx') && !file.endsWith('_layout.tsx'))
  .map((file) => file.replaceAll('\\', '/').replace('.tsx', ''))
  .filter((route) => !LEFT_OUT.test(route))
  .sort();

/** The largest area has two. */
const isAboutGoods = (route: string) =>
  /^inventory\/(bulk|campaigns|detailed|grouped|price|products|settings)/.test(route);

export function describePart(part: Part, prepare?: Prepare): void {
  const ofPart = routes.filter((route) => {
    const [area = ''] = route.split('/');
    return (isAboutGoods(route) ? 'goods' : (Object(partOf)[area] ?? 'home')) === part;
  });
  let descriptions: Record<string, string> = {};
  beforeAll(async () => {
    useFakeTime();
    descriptions = await screenDescriber(await startMarkedApp(prepare))(ofPart);
  }, 1_800_000);
  test.each(ofPart)('%s', (route) => expect(`\n${descriptions[route]}\n`).toMatchSnapshot());
}
