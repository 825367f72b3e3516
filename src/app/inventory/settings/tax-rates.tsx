/*
 * Tax rates kept through the shared master data screen; unlike its sister screens this one also
 * passes a label for a rate.
 */
import { inventory, Permission } from '@/data';
import { createTaxRateRequestSchema } from '@/domain';
import { MasterDataScreen } from '@/features/inventory/catalog/master-data-screen';

export default function TaxRatesScreen() {
  return (
    <MasterDataScreen
      title="Vergi oranı"
      manage={Permission.TAX_RATE_MANAGE}
      records={inventory.taxRates}
      schema={createTaxRateRequestSchema}
      rateLabel="Oran (%)"
    />
  );
}
