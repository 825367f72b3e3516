/*
 * Fills a service with its first records, through the stores directly and not through routes, so
 * no permission is checked. People come first, then organizations, companies and memberships,
 * since each step needs ids from the one before. Only then is the history of each company
 * replayed, as its entries receive the staff and the service, and the optional bulk records follow
 * at the end.
 */
import { registerDevices, shopWork } from './access/access.seed';
import { clientIp } from './access/rules';
import { openManyAccounts } from './current-accounts/many.seed';
import { companyAge, replayHistory } from './history';
import { openManyProducts } from './inventory/many.seed';
import { openPlatform } from './platform/platform.seed';
import { allAreas, type ServiceRecords } from './records';
import { withAuthor, withTime } from './store';
import { invite, newUser } from './users/sign-up';

/** How many records of a kind the first company has at least, to see its lists under load. */
export type Load = { accounts?: number; products?: number };

/** Before anybody traded. */
const signedUpDaysAgo = companyAge + 50;

/** A small furniture maker and its design studio, and the people whom the README names. */
export function seed(service: ServiceRecords, load: Load = {}) {
  const { users, organizations, companies, memberships } = service;

  // Hands over a moment in the past as the time of the work: so many days, of 86,400,000
  // milliseconds each, before now. It lies 50 days before the age of the companies, so people and
  // organizations are older than the trade.
  const signUp = <T>(work: () => T) => withTime(new Date(Date.now() - signedUpDaysAgo * 86_400_000), work);
  // What stands in more is spread last and wins over the defaults, as the second factor of the
  // manager does.
  const person = (email: string, firstName: string, lastName: string, more = {}) =>
    signUp(() => users.create({ ...newUser, email, firstName, lastName, status: 'ACTIVE', ...more }));
  const owner = person('sahip@ornek.test', 'Elif', 'Çınar', { phone: '0555 555 00 01' });
  const storekeeper = person('depo@ornek.test', 'Murat', 'Aydın');
  const manager = person('guvenli@ornek.test', 'Zeynep', 'Kaya', { twoFactorEnabled: true });
  const salesperson = person('satis@ornek.test', 'Can', 'Özdemir');
  const accountant = person('muhasebe@ornek.test', 'Ayla', 'Şahin');
  const shopkeeper = person('magaza@ornek.test', 'Nazlı', 'Demirel');
  const operator = person('operator@ornek.test', 'Deniz', 'Arslan', { isPlatformAdmin: true });
  // One password serves all seven, so a test or a visitor can switch roles by changing the email
  // alone.
  service.auth.setPassword(
    [owner, storekeeper, manager, salesperson, accountant, shopkeeper, operator].map(({ id }) => id),
    'kelvora-demo',
  );
  service.auth.begin(owner.id, { platform: 'Web · Chrome', ip: clientIp });
  service.auth.begin(owner.id, { platform: 'Masaüstü · Windows', ip: clientIp });
  service.auth.renewRecoveryCodes(manager.id);

  signUp(() => organizations.create({ name: 'Olmar Software', ownerId: operator.id, isOperator: true }));
  const organizationId = signUp(() => organizations.create({ name: 'Çınar Grup', ownerId: owner.id })).id;
  const furniture = companies.create({ organizationId, name: 'Çınar Mobilya San. ve Tic. Ltd. Şti.' });
  const design = companies.create({ organizationId, name: 'Çınar Tasarım A.Ş.' });
  memberships.create({ userId: owner.id, companyId: furniture.id, role: 'OWNER' });
  memberships.create({ userId: owner.id, companyId: design.id, role: 'OWNER' });
  memberships.create({ userId: storekeeper.id, companyId: furniture.id, role: 'WAREHOUSE_USER' });
  memberships.create({ userId: manager.id, companyId: furniture.id, role: 'COMPANY_ADMIN' });
  memberships.create({ userId: salesperson.id, companyId: furniture.id, role: 'SALES_USER' });
  memberships.create({ userId: accountant.id, companyId: furniture.id, role: 'ACCOUNTANT' });
  // A membership names its role either by a fixed key such as SALES_USER or, as here, by the id of
  // a role among the company's own records. That role must exist before the membership that refers
  // to it.
  const { id: shopRole } = service.recordsOf(furniture).roles.create(shopWork);
  memberships.create({ userId: shopkeeper.id, companyId: furniture.id, role: shopRole });
  invite(service, 'davetli@ornek.test', { companyId: furniture.id, role: 'SALES_USER' });

  openPlatform(service, furniture);

  const staff = { owner, manager, storekeeper, salesperson, accountant };
  registerDevices(service, organizationId, staff);
  // Gathers what the areas have to tell about each company; an area without a history adds
  // nothing.
  const companyHistories = [
    [furniture, allAreas.flatMap(({ history }) => history?.furniture ?? [])],
    [design, allAreas.flatMap(({ history }) => history?.design ?? [])],
  ] as const;
  for (const [company, history] of companyHistories) {
    const records = service.recordsOf(company);
    // The owner counts as the author of the replayed entries unless an entry sets another; each
    // gets the staff to pick from.
    withAuthor(owner.id, () => replayHistory(history, ({ apply }) => apply(records, staff, service)));
  }
  openManyAccounts(service.recordsOf(furniture), load.accounts ?? 0);
  openManyProducts(service.recordsOf(furniture), load.products ?? 0);
}
