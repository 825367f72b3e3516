/** For tests alone: opens screens by themselves, each about a record that is there. */
import { cleanupAsync, waitFor } from '@testing-library/react-native';
import { Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { AuthProvider, PermissionsProvider, TenantProvider } from '@/data';
import { blanks, findCalls, inPath } from '../calls/find-calls';
import { argumentFinder, Held } from '../calls/held';
import { screens } from '../screens';

/** Without what surrounds the screens, which reads for itself. */
const App = () => (
  <AuthProvider>
    <TenantProvider>
      <PermissionsProvider>
        <Stack />
      </PermissionsProvider>
    </TenantProvider>
  </AuthProvider>
);

/** Stands for the record in an address, until it is known what the screen asks for. */
const [anyId = ''] = blanks.map(inPath);

type Records = ConstructorParameters<typeof Held>[0];

/** Records for each path that ends in an id, such as products for "products/…". */
async function findRecords(records: Records): Promise<Map<string, string[]>> {
  const argumentsFor = argumentFinder(new Held(records), { everybodys: true });
  const found = new Map<string, string[]>();
  // The shortest path, that of the record itself, has the last word.
  const calls = (await findCalls()).sort((a, b) => b.path.length - a.path.length);
  for (const { path } of calls) {
    if (!path.includes(anyId)) continue;
    const ids = (await argumentsFor(path)).flatMap(([id = '']) => id);
    if (ids.length > 0) found.set(path.slice(0, path.indexOf(anyId)), [...new Set(ids)]);
  }
  return found;
}

/** Where the screen of this file below `src/app` opens. */
export const pathOf = (route: string) =>
  `/${route}`.replace(/\[\w+\]/g, anyId).replace(/\/\(tabs\)|\/index$/g, '') || '/';

type Answered = (path: string, answer: Response, method: string) => Response | Promise<Response>;

/** The service's answers go through `answered` before the screens have them. */
export async function screenOpener(records: Records, answered: Answered) {
  const found = await findRecords(records);
  let asked = 0;
  let waiting = 0;
  let turn = 0;
  const send = global.fetch;
  global.fetch = async (input, init) => {
    asked += 1;
    waiting += 1;
    const [, server = '', path = ''] = /(.*\/api\/v1\/)(.*)/.exec(`${input}`) ?? [];
    const ids = found.get(path.split(anyId)[0] ?? '') ?? [];
    const named = path.replace(anyId, ids[turn % ids.length] ?? anyId);
    try {
      return await answered(named, await send(server + named, init), init?.method ?? 'GET');
    } finally {
      waiting -= 1;
    }
  };

  /** Waits until nothing more is asked for. */
  async function settle(askedBefore = -1): Promise<void> {
    let calm = 0;
    await waitFor(() => {
      calm = waiting > 0 || asked === askedBefore ? 0 : calm + 1;
      expect(calm).toBeGreaterThan(4);
    });
  }

  /** Opens the screen of this file below `src/app`. Each turn opens it about another record. */
  async function open(route: string, { address = pathOf(route), turn: next = 0 } = {}): Promise<void> {
    turn = next;
    const [area = ''] = route.split('/');
    const [list = ''] = route.split('[');
    const ids = found.get(list) ?? found.get(list.replace(`${area}/`, '')) ?? [];
    const layout = `${area}/_layout`;
    const askedBefore = asked;
    renderRouter(
      {
        _layout: App,
        ...(area in screens && { [layout]: require(`../../app/${layout}`) }),
        [route]: require(`../../app/${route}`),
      },
      { initialUrl: address.replace(anyId, ids[turn % ids.length] ?? anyId) },
    );
    await settle(askedBefore);
  }

  /** Lets go of the screen as a whole: what mocks remember would hold on to each that has ever been open. */
  async function close(): Promise<void> {
    await cleanupAsync();
    jest.clearAllMocks();
  }

  return { open, settle, isReading: () => waiting > 0, close };
}
