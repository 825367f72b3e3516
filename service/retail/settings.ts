/*
 * Shows and replaces the retail settings of a company. Reading is open to sellers and managers,
 * writing to managers alone. A write looks up the records it names, stores the settings on the
 * company's records and answers with the same view that reading gives, so a client sees names
 * without asking again.
 */
import { type UpdateRetailSettingsRequest, updateRetailSettingsRequestSchema } from '@/domain';
import type { CompanyRecords } from '../records';
import { get, put, requireMember } from '../route';

/** What the till books its sales to. */
export type RetailSettings = UpdateRetailSettingsRequest;

function settingsView({ retailSettings, warehouses, cashAccounts, currentAccounts }: CompanyRecords) {
  const { warehouseId, cashAccountId, cardAccountId, defaultCustomerId } = retailSettings;
  const name = <Record extends { id: string; name: string }>(record: Record | undefined) =>
    record ? { id: record.id, name: record.name } : null;
  // Ready takes a warehouse and a cash account; the card account and the default customer may stay
  // unset. A record that is not found shows as null.
  return {
    ready: Boolean(warehouseId && cashAccountId),
    warehouse: name(warehouses.find(warehouseId ?? '')),
    cashAccount: name(cashAccounts.find(cashAccountId ?? '')),
    cardAccount: name(cashAccounts.find(cardAccountId ?? '')),
    defaultCustomer: name(currentAccounts.find(defaultCustomerId ?? '')),
  };
}

export const retailSettingsRoutes = [
  get('retail/settings', requireMember(['retail.sell', 'retail.manage']), ({ records }) =>
    settingsView(records),
  ),
  put('retail/settings', requireMember('retail.manage'), ({ records, body }) => {
    const settings = body(updateRetailSettingsRequestSchema);
    const { warehouseId, cashAccountId, cardAccountId, defaultCustomerId } = settings;
    // What the lookups return is dropped: they are made for their refusal alone, and so come
    // before the assignment. The card account is looked up among the cash accounts too.
    if (warehouseId) records.warehouses.get(warehouseId);
    if (cashAccountId) records.cashAccounts.get(cashAccountId);
    if (cardAccountId) records.cashAccounts.get(cardAccountId);
    if (defaultCustomerId) records.currentAccounts.get(defaultCustomerId);
    // Replaces the settings as a whole; nothing of the earlier ones is merged in.
    records.retailSettings = settings;
    return settingsView(records);
  }),
];
