/*
 * Lets the company's name, tax number and tax office be changed within the set-up guide. The right
 * is checked first, then the chosen company is read, and only then is the form mounted with it.
 * `onDone` is handed down through all three and runs after a save.
 */
import { Permission, useQuery, useTenant } from '@/data';
import type { SetupStepProps } from '@/shell/setup-status';
import { DigitsField, InlineForm, Notice, QueryView, RequirePermission, TextField } from '@/ui';
import { type Company, companies } from './company-api';
import { useCompanyForm } from './company-form';

export const CompanyStep = ({ onDone }: SetupStepProps) => (
  <RequirePermission
    permission={Permission.COMPANY_UPDATE}
    refusal={<Notice>Şirket bilgilerini değiştirmek için “Şirket düzenleme” yetkisi gerekir.</Notice>}
  >
    <StoredCompany onDone={onDone} />
  </RequirePermission>
);

function StoredCompany({ onDone }: SetupStepProps) {
  const { companyId } = useTenant().selection;
  const query = useQuery(companyId ? companies.get(companyId) : null, { fresh: true });
  // The key gives each company a form of its own, so values typed for one are not carried over to
  // another.
  return (
    <QueryView query={query}>
      {(company) => <CompanyForm key={company.id} company={company} onDone={onDone} />}
    </QueryView>
  );
}

function CompanyForm({ company, onDone }: SetupStepProps & { company: Company }) {
  const form = useCompanyForm(company);
  // Two characters must be left after trimming: " A " keeps the button off, "AB" frees it.
  return (
    <InlineForm form={form} saveLabel="Kaydet" canSave={form.values.name.trim().length >= 2} onSaved={onDone}>
      <TextField label="Şirket unvanı" required {...form.field('name')} />
      <DigitsField label="Vergi / TC kimlik no" maxDigits={11} {...form.field('taxIdentifier')} />
      <TextField label="Vergi dairesi" {...form.field('taxOffice')} />
    </InlineForm>
  );
}
