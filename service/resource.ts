/**
 * How the local service grows. An area has a folder, whose `index.ts` says all there is to it, and a
 * line in `areas.ts`. This is a whole one:
 *
 *     type Brand = z.output<typeof createBrandRequestSchema>;
 *
 *     class BrandRecords {
 *       readonly brands = new Collection<Brand>();
 *     }
 *
 *     export const brands: Area<BrandRecords> = {
 *       records: BrandRecords,
 *       routes: [
 *         ...resource('brands', {
 *           collection: ({ brands }) => brands,
 *           view: (brand) => brand,
 *           can: { read: 'product.view', write: 'product.update' },
 *           query: paginationQuerySchema,
 *           search: ({ code, name }) => [code, name],
 *           create: createBrandRequestSchema,
 *           update: updateBrandRequestSchema,
 *         }),
 *         post('brands/:id/retire', requireMember('product.update'), ({ records, param }) =>
 *           records.brands.update(param('id'), { isActive: false }),
 *         ),
 *       ],
 *       history: { furniture: [{ daysAgo: 90, apply: ({ brands }) => brands.create(bergama) }] },
 *     };
 *
 * - Records: every area's stand side by side, so `records.products` is there for brands too.
 * - Routes: what is listed, read, made, changed and deleted takes a `resource`, everything else a `get`,
 *   `post`, `put`, `patch` or `remove`. Its function reads `param`, `query(schema)` and `body(schema)` and
 *   returns the answer; a `Page` answers with `meta`. To refuse, it throws (`conflict`, `invalid`,
 *   `forbidden`), and whatever was written by then is undone. A write that comes again under the same
 *   key gets the first answer. The order of the routes doesn't matter.
 * - History: how the first records came about, through the same functions that the routes call. Time
 *   alone puts the events of all areas in order; see `history.ts`.
 * - Goods, debts and money move in one way, whichever area moves them: `moveStock`, `bookOnAccount` and
 *   `bookCash`, and back again `reverseMovement`, `reverseEntry` and `reverseCash`. What is sold or bought
 *   is a document: `createDocument`, `postDocument`, `cancelDocument`. Balances and open amounts are
 *   worked out from what these have written. What a record has booked is undone from it alone: a new kind
 *   of record has its place in `owning-record.ts`.
 * - Wishes: what the app would like to be told or to call, and the service itself doesn't have yet, is answered here
 *   like anything else and entered in `wishes.ts`, so that the screens can be tried without it.
 */
import type { z } from 'zod';
import { AppError } from '@/domain';
import { conflict } from './http';
import type { CompanyRecords } from './records';
import {
  get,
  type MemberContext,
  type Permissions,
  patch,
  post,
  put,
  type Route,
  remove,
  requireMember,
} from './route';
import {
  type AllFilters,
  type Collection,
  type Listing,
  matching,
  notFound,
  Page,
  type Stored,
} from './store';

type Changes<T> = Partial<T> & { version?: number };

type Resource<T extends object, Row extends object, Query extends object> = Listing<Row, Query> & {
  collection: (records: CompanyRecords) => Collection<T>;
  /** The record as it is answered, with what is worked out from other records. */
  view: (record: Stored<T>, context: MemberContext) => Row;
  /** The record by itself, where that shows more than its row in the list. */
  card?: (record: Stored<T>, context: MemberContext) => object;
  /** `write` stands for those of the three that are not named. */
  can: {
    read?: Permissions;
    write?: Permissions;
    create?: Permissions;
    update?: Permissions;
    delete?: Permissions;
  };
  query: z.ZodType<Query>;
  /** Lists without pages answer everything at once. */
  paged?: boolean;
  /** The records that the path and the caller reach, such as the contacts of one account. */
  where?: (record: Stored<T>, context: MemberContext) => boolean;
  /** A new record: its contract, or a function when the service adds to what was sent. */
  create?: z.ZodType<T> | ((context: MemberContext) => T);
  /** The same for what is changed of a record. */
  update?: z.ZodType<Changes<T>> | ((context: MemberContext, record: Stored<T>) => Changes<T>);
  updateMethod?: 'PATCH' | 'PUT';
  /** Whether a record may go: not while others need it. */
  deletable?: (record: Stored<T>, context: MemberContext) => boolean;
  /** A member that no two records share, such as the code. */
  unique?: keyof T & string;
};

export function resource<T extends object, Row extends object, Query extends object>(
  path: string,
  table: Resource<T, Row, Query> & AllFilters<Row, Query>,
): Route[] {
  const { collection, view, card = view, can, where = () => true, create, update, deletable, unique } = table;

  const reached = (context: MemberContext) =>
    collection(context.records)
      .all()
      .filter((record) => where(record, context));
  const read = (context: MemberContext) => {
    const record = reached(context).find(({ id }) => id === context.param('id'));
    if (!record) throw notFound();
    return record;
  };
  const refuseTaken = (context: MemberContext, values: Partial<T>, id?: string) => {
    const value = unique && values[unique];
    if (value === undefined) return;
    if (reached(context).some((record) => record.id !== id && unique && record[unique] === value)) {
      throw new AppError('ALREADY_EXISTS', `"${value}" başka bir kayıtta kullanılıyor.`, 409);
    }
  };

  const routes = [
    get(path, requireMember(can.read), (context) => {
      const query = context.query(table.query);
      const rows = reached(context).map((record) => view(record, context));
      const found = matching(rows, query, table);
      return table.paged === false ? found : new Page(found, query);
    }),
    get(`${path}/:id`, requireMember(can.read), (context) => card(read(context), context)),
  ];
  if (create) {
    const make = typeof create === 'function' ? create : (context: MemberContext) => context.body(create);
    routes.push(
      post(path, requireMember(can.create ?? can.write), (context) => {
        const values = make(context);
        refuseTaken(context, values);
        return card(collection(context.records).create(values), context);
      }),
    );
  }
  if (update) {
    const change = table.updateMethod === 'PUT' ? put : patch;
    routes.push(
      change(`${path}/:id`, requireMember(can.update ?? can.write), (context) => {
        const record = read(context);
        const { id } = record;
        const changes = typeof update === 'function' ? update(context, record) : context.body(update);
        refuseTaken(context, changes, id);
        return card(collection(context.records).update(id, changes), context);
      }),
    );
  }
  if (deletable) {
    routes.push(
      remove(`${path}/:id`, requireMember(can.delete ?? can.write), (context) => {
        const record = read(context);
        if (!deletable(record, context)) throw conflict('Kullanımda olan kayıt silinemez.');
        return collection(context.records).delete(record.id);
      }),
    );
  }
  return routes;
}
