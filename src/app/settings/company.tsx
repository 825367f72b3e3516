/*
 * Shows the details of the selected company, as an editable form for those who may update it and
 * as plain values for others. The selection supplies the id, the query loads the record, and the
 * permission picks between the two views.
 */
import { Permission, usePermissions, useQuery, useTenant } from '@/data';
import { type Company, companies } from '@/features/settings/company-api';
import { useCompanyForm } from '@/features/settings/company-form';
import { FormScreen, KeyValues, Panel, QueryScreen, Screen, TextField } from '@/ui';

export default function CompanyScreen() {
  const { companyId } = useTenant().selection;
  const mayChange = usePermissions().can(Permission.COMPANY_UPDATE);
  // With no company selected there is no id to ask for, so null takes the place of the query.
  const query = useQuery(companyId ? companies.get(companyId) : null, { fresh: true });
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(company) =>
        mayChange ? <CompanyForm key={company.id} company={company} /> : <CompanyInformation {...company} />
      }
    </QueryScreen>
  );
}

const CompanyInformation = ({ name, taxIdentifier, taxOffice }: Company) => (
  <Screen>
    <Panel>
      <KeyValues
        values={{ 'Şirket adı': name, 'Vergi numarası': taxIdentifier, 'Vergi dairesi': taxOffice }}
      />
    </Panel>
  </Screen>
);

/**
 * Mounted with the company's id as key, so a switch to another company starts a new form rather
 * than keeping text typed for the previous one.
 */
function CompanyForm({ company }: { company: Company }) {
  const form = useCompanyForm(company, {
    success: 'Şirket bilgileri güncellendi.',
    fallback: 'Güncellenemedi.',
  });
  return (
    <FormScreen form={form} stayOpen testID="company">
      <TextField label="Şirket adı" required {...form.field('name')} />
      <TextField label="Vergi numarası" {...form.field('taxIdentifier')} />
      <TextField label="Vergi dairesi" {...form.field('taxOffice')} />
    </FormScreen>
  );
}
