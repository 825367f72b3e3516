import { designAccounts, furnitureAccounts, openCurrentAccounts } from './current-accounts.seed';
import type { ServiceRecords } from './records';

/** A small furniture maker and its design studio, and the people whom the README names. */
export function seed(service: ServiceRecords) {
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
  const owner = person('sahip@ornek.test', 'Elif', 'Çınar');
  const storekeeper = person('depo@ornek.test', 'Murat', 'Aydın');
  const manager = person('guvenli@ornek.test', 'Zeynep', 'Kaya', { twoFactorEnabled: true });
  const operator = person('operator@ornek.test', 'Deniz', 'Arslan', { isPlatformAdmin: true });
  service.auth.setPassword(
    [owner, storekeeper, manager, operator].map(({ id }) => id),
    'kelvora-demo',
  );

  const organizationId = organizations.create({ name: 'Çınar Grup' }).id;
  const furniture = companies.create({ organizationId, name: 'Çınar Mobilya San. ve Tic. Ltd. Şti.' });
  const design = companies.create({ organizationId, name: 'Çınar Tasarım A.Ş.' });
  memberships.create({ userId: owner.id, companyId: furniture.id, role: 'OWNER' });
  memberships.create({ userId: owner.id, companyId: design.id, role: 'OWNER' });
  memberships.create({ userId: storekeeper.id, companyId: furniture.id, role: 'WAREHOUSE_USER' });
  memberships.create({ userId: manager.id, companyId: furniture.id, role: 'COMPANY_ADMIN' });

  openCurrentAccounts(service.recordsOf(furniture), furnitureAccounts);
  openCurrentAccounts(service.recordsOf(design), designAccounts);
}
