import type { TrustedDevice } from './access/policy';
import type { Area } from './area';
import * as areas from './areas';
import type { FileContent } from './company/files';
import type { Lead } from './platform/leads';
import { atomically, Collection, checkpoint, type Stored } from './store';
import type { Auth, User } from './users/auth';
import type { Notification } from './users/notifications';
import type { Device, Preferences } from './users/preferences';
import type { Mail, MailedLink, SignUpRules } from './users/sign-up';
import type { Company, Membership, Organization } from './users/tenants';

export const allAreas: readonly Area[] = Object.values(areas);

type RecordsOf<One> = One extends Area<infer Records> ? Records : never;
type All<Union> = (Union extends unknown ? (one: Union) => void : never) extends (all: infer Each) => void
  ? Each
  : never;

/** What one company keeps: the records of all areas side by side. */
export type CompanyRecords = All<RecordsOf<(typeof areas)[keyof typeof areas]>>;

export function emptyRecords(): CompanyRecords {
  const parts = allAreas.map(({ records: Records }) => (Records ? new Records() : {}));
  const names = parts.flatMap(Object.keys);
  const twice = names.find((name, index) => names.indexOf(name) < index);
  if (twice) throw new Error(`Two areas keep records under the name "${twice}".`);
  return Object.assign({}, ...parts);
}

/** All that the service keeps: what belongs to nobody or to a user here, the rest by company. */
export class ServiceRecords {
  readonly users = new Collection<User>();
  readonly organizations = new Collection<Organization>();
  readonly companies = new Collection<Company>();
  readonly memberships = new Collection<Membership>();
  readonly leads = new Collection<Lead>();
  readonly mailedLinks = new Collection<MailedLink>();
  readonly preferences = new Collection<Preferences>();
  readonly devices = new Collection<Device>();
  readonly trustedDevices = new Collection<TrustedDevice>();
  readonly notifications = new Collection<Notification>();
  /** The files that open for whoever knows their address. */
  readonly downloads = new Collection<FileContent>();
  /** The answers of writes that may come again. */
  readonly answers = new Map<string, unknown>();
  private readonly byCompany = new Map<string, CompanyRecords>();

  constructor(
    readonly auth: Auth,
    readonly signUp: SignUpRules,
    readonly send: (mail: Mail) => void,
  ) {}

  /** What a user is called; nothing, when it is nobody. */
  nameOf(userId: string | null | undefined): string {
    const user = this.users.find(userId ?? '');
    return user ? `${user.firstName} ${user.lastName}` : '';
  }

  recordsOf(company: Stored<Company>): CompanyRecords {
    const records = this.byCompany.get(company.id) ?? emptyRecords();
    this.byCompany.set(company.id, records);
    return records;
  }

  /** Everything that is held now. A change puts another object in the place of what it changes. */
  all(): object[] {
    return this.byName().flatMap(([, records]) => records);
  }

  /** The same, beside the name of the collection or record that holds it. */
  byName(): [name: string, records: object[]][] {
    return [this, ...this.byCompany.values()].flatMap((holder) =>
      Object.entries(holder).map(([name, kept]): [string, object[]] => [
        name,
        kept instanceof Collection ? kept.all() : [Object(kept)],
      ]),
    );
  }

  atomically<T>(work: () => T): T {
    return atomically([this, ...this.byCompany.values()], work);
  }

  checkpoint(): () => void {
    return checkpoint([this, ...this.byCompany.values()]);
  }
}
