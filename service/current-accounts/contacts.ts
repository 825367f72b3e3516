import type { z } from 'zod';
import {
  createCurrentAccountAddressRequestSchema,
  createCurrentAccountContactRequestSchema,
  paginationQuerySchema,
  updateCurrentAccountAddressRequestSchema,
  updateCurrentAccountContactRequestSchema,
} from '@/domain';
import { asStored, resource } from '../resource';
import type { MemberCall } from '../route';
import { type Belonging, belongs, owner } from './belongings';

export type AccountContact = Belonging & z.output<typeof createCurrentAccountContactRequestSchema>;
export type AccountAddress = Belonging & z.output<typeof createCurrentAccountAddressRequestSchema>;

/** An account has one primary contact: a new one takes the mark from the last. */
function withPrimary<Values extends Partial<AccountContact>>(call: MemberCall, values: Values): Values {
  const { accountContacts } = call.records;
  for (const { id } of values.isPrimary
    ? accountContacts.with('currentAccountId', call.param('accountId'))
    : []) {
    accountContacts.update(id, { isPrimary: false });
  }
  return values;
}

/** The same for the address of its invoices and that of its deliveries. */
function withDefaults<Values extends Partial<AccountAddress>>(call: MemberCall, values: Values): Values {
  const { accountAddresses } = call.records;
  for (const other of accountAddresses.with('currentAccountId', call.param('accountId'))) {
    accountAddresses.update(other.id, {
      isDefaultBilling: other.isDefaultBilling && !values.isDefaultBilling,
      isDefaultShipping: other.isDefaultShipping && !values.isDefaultShipping,
    });
  }
  return values;
}

const shared = { view: asStored, query: paginationQuerySchema, paged: false, where: belongs } as const;

export const contactRoutes = [
  ...resource('current-accounts/:accountId/contacts', {
    ...shared,
    collection: ({ accountContacts }) => accountContacts,
    can: { read: 'currentAccount.view', write: 'currentAccount.manageContacts' },
    create: (call) =>
      withPrimary(call, { ...owner(call), ...call.body(createCurrentAccountContactRequestSchema) }),
    update: (call) => withPrimary(call, call.body(updateCurrentAccountContactRequestSchema)),
    deletable: () => true,
  }),
  ...resource('current-accounts/:accountId/addresses', {
    ...shared,
    collection: ({ accountAddresses }) => accountAddresses,
    can: { read: 'currentAccount.view', write: 'currentAccount.manageAddresses' },
    create: (call) =>
      withDefaults(call, { ...owner(call), ...call.body(createCurrentAccountAddressRequestSchema) }),
    update: (call) => withDefaults(call, call.body(updateCurrentAccountAddressRequestSchema)),
    deletable: () => true,
  }),
];
