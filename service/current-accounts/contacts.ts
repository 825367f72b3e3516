/*
 * Serves the contacts and addresses of one account, whose id stands in the path. Both lists are
 * built by the same resource helper and share its settings, which limit them to that account.
 * Before a new or changed entry is returned for saving, the marks it claims are taken from the
 * account's other entries, so that no two hold the same one.
 */
import type { z } from 'zod';
import {
  createCurrentAccountAddressRequestSchema,
  createCurrentAccountContactRequestSchema,
  paginationQuerySchema,
  updateCurrentAccountAddressRequestSchema,
  updateCurrentAccountContactRequestSchema,
} from '@/domain';
import { resource } from '../resource';
import type { MemberContext } from '../route';
import { type AccountRecord, accountOf, isOfAccount } from './account-records';

export type AccountContact = AccountRecord & z.output<typeof createCurrentAccountContactRequestSchema>;
export type AccountAddress = AccountRecord & z.output<typeof createCurrentAccountAddressRequestSchema>;

/** An account has one primary contact: a new one takes the mark from the last. */
function withPrimary<Values extends Partial<AccountContact>>(context: MemberContext, values: Values): Values {
  // An entry without the mark leaves the others alone, so an account may also have no primary
  // contact. On an update the edited contact loses its mark here as well and gets it back when the
  // returned values are saved.
  const { accountContacts } = context.records;
  for (const { id } of values.isPrimary
    ? accountContacts.with('currentAccountId', context.param('accountId'))
    : []) {
    accountContacts.update(id, { isPrimary: false });
  }
  return values;
}

/** The same for the address of its invoices and that of its deliveries. */
function withDefaults<Values extends Partial<AccountAddress>>(
  context: MemberContext,
  values: Values,
): Values {
  const { accountAddresses } = context.records;
  for (const other of accountAddresses.with('currentAccountId', context.param('accountId'))) {
    // The two marks move separately. If the new address claims billing alone, the old one loses
    // billing and keeps shipping; if it claims neither, the others stay as they are.
    accountAddresses.update(other.id, {
      isDefaultBilling: other.isDefaultBilling && !values.isDefaultBilling,
      isDefaultShipping: other.isDefaultShipping && !values.isDefaultShipping,
    });
  }
  return values;
}

/**
 * Spread into both resources, so the two lists cannot come to differ in how they are limited to
 * the account.
 */
const shared = { query: paginationQuerySchema, paged: false, where: isOfAccount } as const;

export const contactRoutes = [
  ...resource('current-accounts/:accountId/contacts', {
    ...shared,
    collection: ({ accountContacts }) => accountContacts,
    view: (contact) => contact,
    can: { read: 'currentAccount.view', write: 'currentAccount.manageContacts' },
    // The body is an argument and so is read before withPrimary runs: a request that the schema
    // refuses takes the mark from nobody. The addresses below rely on the same order.
    create: (context) =>
      withPrimary(context, {
        ...accountOf(context),
        ...context.body(createCurrentAccountContactRequestSchema),
      }),
    update: (context) => withPrimary(context, context.body(updateCurrentAccountContactRequestSchema)),
    deletable: () => true,
  }),
  ...resource('current-accounts/:accountId/addresses', {
    ...shared,
    collection: ({ accountAddresses }) => accountAddresses,
    view: (address) => address,
    can: { read: 'currentAccount.view', write: 'currentAccount.manageAddresses' },
    create: (context) =>
      withDefaults(context, {
        ...accountOf(context),
        ...context.body(createCurrentAccountAddressRequestSchema),
      }),
    update: (context) => withDefaults(context, context.body(updateCurrentAccountAddressRequestSchema)),
    deletable: () => true,
  }),
];
