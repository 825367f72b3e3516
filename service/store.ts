import { randomUUID } from 'node:crypto';
import { AppError } from '@/domain';
import { groupedBy } from './grouped-by';

export type Stored<T> = Readonly<T> & {
  readonly id: string;
  readonly version: number;
  readonly createdAt: string;
  readonly updatedAt: string;
  /** The user who made it; nobody, for what the service made by itself. */
  readonly createdBy?: string;
};

export const notFound = () => new AppError('NOT_FOUND', 'Kayıt bulunamadı.', 404);

/** What new records carry beside their values. */
let marks: { time?: Date; author?: string } = {};

function marked<T>(changes: typeof marks, work: () => T): T {
  const outer = marks;
  marks = { ...outer, ...changes };
  try {
    return work();
  } finally {
    marks = outer;
  }
}

/** The time that new records carry. */
export const now = () => marks.time ?? new Date();

/** Does the work as if it were an earlier time, for the history that a company starts with. */
export const withTime = <T>(time: Date, work: () => T) => marked({ time }, work);

/** Does the work in the name of a user. */
export const withAuthor = <T>(author: string | undefined, work: () => T) => marked({ author }, work);

/**
 * Records of one kind, in the order in which they were made. A change replaces the record,
 * so that what somebody has read stays as it was.
 */
export class Collection<T extends object> {
  private records = new Map<string, Stored<T>>();
  /** Rises with each change. */
  revision = 0;
  /** By member and value, each made when it is first asked for after a change. */
  private readonly groups = new Map<keyof T, Map<unknown, Stored<T>[]>>();

  all(): Stored<T>[] {
    return [...this.records.values()];
  }

  find(id: string): Stored<T> | undefined {
    return this.records.get(id);
  }

  get(id: string): Stored<T> {
    const record = this.find(id);
    if (!record) throw notFound();
    return record;
  }

  /** The records with this value in this member, found at once among however many. */
  with<Name extends keyof T>(name: Name, value: T[Name]): readonly Stored<T>[] {
    let groups = this.groups.get(name);
    if (!groups) {
      groups = new Map<unknown, Stored<T>[]>(groupedBy(this.all(), (record) => record[name]));
      this.groups.set(name, groups);
    }
    return groups.get(value) ?? [];
  }

  create(values: T): Stored<T> {
    const createdAt = now().toISOString();
    const { author: createdBy } = marks;
    return this.keep({ ...values, id: randomUUID(), version: 1, createdAt, updatedAt: createdAt, createdBy });
  }

  /** Changes the members given. A `version` among them must be the one that the record has now. */
  update(id: string, changes: Partial<T> & { version?: number }): Stored<T> {
    const record = this.get(id);
    if (changes.version !== undefined && changes.version !== record.version) {
      throw new AppError('CONFLICT', 'Bu kayıt siz düzenlerken değişti. Güncel kaydı yükleyin.', 409);
    }
    const updatedAt = now().toISOString();
    return this.keep({ ...record, ...changes, version: record.version + 1, updatedAt });
  }

  delete(id: string): Stored<T> {
    const record = this.get(id);
    this.records.delete(id);
    this.changed();
    return record;
  }

  /** Answers the way back to the records as they are now. */
  checkpoint(): () => void {
    const kept = new Map(this.records);
    return () => {
      this.records = new Map(kept);
      this.changed();
    };
  }

  private keep(record: Stored<T>): Stored<T> {
    this.records.set(record.id, record);
    this.changed();
    return record;
  }

  private changed() {
    this.revision += 1;
    this.groups.clear();
  }
}

/** Works something out from the records of a collection, and again only once they have changed. */
export function derived<T extends object, Result>(work: (records: readonly Stored<T>[]) => Result) {
  const known = new WeakMap<Collection<T>, { revision: number; result: Result }>();
  return (collection: Collection<T>): Result => {
    const { revision } = collection;
    const last = known.get(collection);
    if (last?.revision === revision) return last.result;
    const result = work(collection.all());
    known.set(collection, { revision, result });
    return result;
  };
}

/** Answers the way back to what `holders` keep now. */
export function checkpoint(holders: object[]): () => void {
  const undo = holders.flatMap((holder) => {
    const members = { ...holder };
    const collections = Object.values(members).filter((value) => value instanceof Collection);
    return [
      () => Object.assign(holder, members),
      ...collections.map((collection) => collection.checkpoint()),
    ];
  });
  return () => {
    for (const restore of undo) restore();
  };
}

/** Does the work on what `holders` keep as a whole or, when it throws on the way, not at all. */
export function atomically<T>(holders: object[], work: () => T): T {
  const undo = checkpoint(holders);
  try {
    return work();
  } catch (error) {
    undo();
    throw error;
  }
}

/** What the queries of all lists share; their other members are filters. */
type ListQuery = {
  page?: number;
  pageSize?: number;
  search?: string;
  sortBy?: string;
  sortDir?: 'asc' | 'desc';
};

type Filter<Row, Value> = (row: Row, value: NonNullable<Value>) => boolean;

export type Listing<Row, Query> = {
  /** The texts that the search looks in. */
  search?: (row: Row) => (string | null | undefined)[];
  /** The filters that do more than compare the row's member of the same name. */
  filters?: { [Name in keyof Query]?: Filter<Row, Query[Name]> };
  /** The order when the query names none; without it the newest come first. */
  sortBy?: (row: Row) => unknown;
};

type Foreign<Row, Query> = Exclude<keyof Query, keyof Row | keyof ListQuery>;

/**
 * Asks for a filter for each member of the query that the rows lack: without one, its value would
 * let no row through. (Until the rows are known they count as plain objects.)
 */
export type AllFilters<Row, Query> = NoInfer<
  [object] extends [Row]
    ? unknown
    : [Foreign<Row, Query>] extends [never]
      ? unknown
      : { filters: { [Name in Foreign<Row, Query>]-?: Filter<Row, Query[Name]> } }
>;

const shared = new Set<PropertyKey>(['page', 'pageSize', 'search', 'sortBy', 'sortDir']);
const collator = new Intl.Collator('tr', { numeric: true });
const member = (row: object, name: PropertyKey): unknown => Reflect.get(row, name);
/** Whoever types "kb-ceviz" means the code KB-CEVIZ. */
const folded = (text: string) => text.toLocaleLowerCase('tr').replaceAll('ı', 'i');

/** Decimal texts compare as numbers, other texts by the Turkish alphabet. */
function compare(a: unknown, b: unknown): number {
  const difference = Number(a) - Number(b);
  return Number.isNaN(difference) ? collator.compare(String(a ?? ''), String(b ?? '')) : difference;
}

/** The rows that a query asks for, in its order and not yet cut into pages. */
export function matching<Row extends object, Query extends object>(
  rows: Row[],
  query: Query,
  { search, filters = {}, sortBy }: Listing<Row, Query> & AllFilters<Row, Query>,
): Row[] {
  const passes = <Name extends keyof Query>(row: Row, name: Name) => {
    const value = query[name];
    if (value === undefined || value === null || shared.has(name)) return true;
    const filter = filters[name];
    return filter ? filter(row, value) : member(row, name) === value;
  };
  const names = Object.keys(query) as (keyof Query)[];
  const { search: searched, sortBy: asked, sortDir }: ListQuery = query;
  const text = folded(searched ?? '');
  if (text && !search) throw new Error(`A list without texts to search was asked for "${searched}".`);
  const found = rows.filter(
    (row) =>
      names.every((name) => passes(row, name)) &&
      (!text || search?.(row).some((value) => value && folded(value).includes(text))),
  );

  const order = asked ? (row: Row) => member(row, asked) : sortBy;
  const direction = asked && sortDir === 'desc' ? -1 : 1;
  const sorted = order ? found.sort((a, b) => direction * compare(order(a), order(b))) : found.reverse();
  if (!text || asked) return sorted;

  // What is searched for by its whole code or name comes before what only holds it.
  const isWhole = (row: Row) => search?.(row).some((value) => value && folded(value) === text) ?? false;
  return sorted.sort((a, b) => Number(isWhole(b)) - Number(isWhole(a)));
}

/** One page of a list; the answer carries `meta` beside the rows. */
export class Page<Row> {
  readonly rows: Row[];
  readonly meta: { total: number; totalPages: number; page: number; pageSize: number };

  constructor(all: Row[], { page = 1, pageSize = 25 }: ListQuery) {
    this.rows = all.slice((page - 1) * pageSize, page * pageSize);
    this.meta = { total: all.length, totalPages: Math.ceil(all.length / pageSize), page, pageSize };
  }
}
