import { designCashAccounts, furnitureCashAccounts, openCashAccounts } from './cash.seed';
import { designAccounts, furnitureAccounts, openCurrentAccounts } from './current-accounts/accounts.seed';
import { accountHistory, fillCards } from './current-accounts/details.seed';
import { loyaltyAndPortalHistory } from './current-accounts/loyalty-and-portal.seed';
import { openManyAccounts } from './current-accounts/many.seed';
import { companyAge, designHistory, furnitureHistory, habitualTrade, replayHistory } from './history.seed';
import { tellHistory } from './notifications.seed';
import { organizationHistory } from './organization.seed';
import { furniturePriceLists, openPriceLists } from './price-lists.seed';
import { designProducts, furnitureProducts, openProducts } from './products.seed';
import type { CompanyRecords, ServiceRecords } from './records';
import { keepReports } from './report-builder.seed';
import { furnitureScanners } from './scanners.seed';
import { invite } from './sign-up';
import { type Stored, withAuthor, withTime } from './store';
import type { Company } from './tenants';
import { tradeHistory } from './trade/trade.seed';
import { designWarehouses, furnitureWarehouses, openWarehouses } from './warehouses.seed';

/** A small furniture maker and its design studio, and the people whom the README names. */
export function seed(service: ServiceRecords, accountCount = 0) {
  const { users, organizations, companies, memberships } = service;

  const person = (email: string, firstName: string, lastName: string, more = {}) =>
    users.create({
      email,
      firstName,
      lastName,
      status: 'ACTIVE',
      twoFactorEnabled: false,
      isPlatformAdmin: false,
      ...more,
    });
  const owner = person('sahip@ornek.test', 'Elif', 'Çınar', { phone: '0555 555 00 01' });
  const storekeeper = person('depo@ornek.test', 'Murat', 'Aydın');
  const manager = person('guvenli@ornek.test', 'Zeynep', 'Kaya', { twoFactorEnabled: true });
  const operator = person('operator@ornek.test', 'Deniz', 'Arslan', { isPlatformAdmin: true });
  service.auth.setPassword(
    [owner, storekeeper, manager, operator].map(({ id }) => id),
    'kelvora-demo',
  );
  service.auth.begin(owner.id, { platform: 'Web · Chrome', ip: '203.0.113.24' });
  service.auth.begin(owner.id, { platform: 'Masaüstü · Windows', ip: '203.0.113.24' });
  service.auth.renewRecoveryCodes(manager.id);

  const organizationId = organizations.create({ name: 'Çınar Grup', ownerId: owner.id }).id;
  const furniture = companies.create({ organizationId, name: 'Çınar Mobilya San. ve Tic. Ltd. Şti.' });
  const design = companies.create({ organizationId, name: 'Çınar Tasarım A.Ş.' });
  memberships.create({ userId: owner.id, companyId: furniture.id, role: 'OWNER' });
  memberships.create({ userId: owner.id, companyId: design.id, role: 'OWNER' });
  memberships.create({ userId: storekeeper.id, companyId: furniture.id, role: 'WAREHOUSE_USER' });
  memberships.create({ userId: manager.id, companyId: furniture.id, role: 'COMPANY_ADMIN' });

  invite(service, 'davetli@ornek.test', { companyId: furniture.id, role: 'SALES_USER' });

  // One point for every 100 lira, each worth half a lira.
  service.recordsOf(furniture).loyalty = {
    enabled: true,
    pointsPer100: 1,
    pointValue: 0.5,
    minRedeemPoints: 100,
  };
  const begin = (company: Stored<Company>, beginnings: Beginnings) =>
    withAuthor(owner.id, () => openBooks(service.recordsOf(company), beginnings));
  begin(furniture, {
    warehouses: furnitureWarehouses,
    accounts: furnitureAccounts,
    products: furnitureProducts,
    priceLists: furniturePriceLists,
    cashAccounts: furnitureCashAccounts,
    salesReps: [owner.id, manager.id],
    history: [
      ...furnitureHistory,
      ...habitualTrade(furnitureAccounts),
      ...accountHistory,
      ...loyaltyAndPortalHistory,
      ...tradeHistory,
      ...organizationHistory,
    ],
  });
  openManyAccounts(service.recordsOf(furniture), accountCount);
  service.recordsOf(furniture).scanners = furnitureScanners();
  service.recordsOf(furniture).priceLevelNames = ['Perakende', 'Toptan', 'Bayi'];
  keepReports(service.recordsOf(furniture), owner.id);
  tellHistory(service, owner.id, service.recordsOf(furniture));
  begin(design, {
    warehouses: designWarehouses,
    accounts: designAccounts,
    salesReps: [owner.id],
    products: designProducts,
    priceLists: [],
    cashAccounts: designCashAccounts,
    history: designHistory,
  });
}

type Beginnings = {
  warehouses: Parameters<typeof openWarehouses>[1];
  accounts: Parameters<typeof openCurrentAccounts>[1];
  salesReps: Parameters<typeof fillCards>[1];
  products: Parameters<typeof openProducts>[1];
  priceLists: Parameters<typeof openPriceLists>[1];
  cashAccounts: Parameters<typeof openCashAccounts>[1];
  history: Parameters<typeof replayHistory>[1];
};

/** A company opened its books a year ago, and this is what has happened since. */
function openBooks(records: CompanyRecords, beginnings: Beginnings) {
  withTime(new Date(Date.now() - companyAge * 86_400_000), () => {
    openWarehouses(records, beginnings.warehouses);
    openCurrentAccounts(records, beginnings.accounts);
    fillCards(records, beginnings.salesReps);
    openProducts(records, beginnings.products);
    openPriceLists(records, beginnings.priceLists);
    openCashAccounts(records, beginnings.cashAccounts);
  });
  replayHistory(records, beginnings.history);
}
