/** The areas of the service, a line for each. */
export { company } from './company';
export { consignments } from './consignments';
export { currentAccounts } from './current-accounts';
export { ecommerce } from './ecommerce';
export { expenseVouchers } from './expense-vouchers';
export { finance } from './finance';
export { fixedAssets } from './fixed-assets';
export { inventory } from './inventory';
export { messages } from './messages';
export { personnel } from './personnel';
export { reports } from './reports';
export { retail } from './retail';
export { shipments } from './shipments';
export { trade } from './trade';
export { tradeFiles } from './trade-files';
export { users } from './users';
export { vehicles } from './vehicles';
