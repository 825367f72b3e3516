import { Permission, setQueryData, usePermissions, useQuery, useTenant } from '@/data';
import { updateCompanyRequestSchema } from '@/domain';
import { type Company, companies } from '@/features/settings/company-api';
import { FormScreen, KeyValues, Panel, QueryScreen, Screen, TextField, useEditForm } from '@/ui';

export default function CompanyScreen() {
  const { companyId } = useTenant().selection;
  const mayChange = usePermissions().can(Permission.COMPANY_UPDATE);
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

function CompanyForm({ company }: { company: Company }) {
  const { reload } = useTenant();
  const query = companies.get(company.id);
  const readAgain = async () => {
    const stored = await query.fetch({ fresh: true });
    setQueryData(query, stored);
  };
  const form = useEditForm({
    record: company,
    initialValues: { name: '', taxIdentifier: '', taxOffice: '' },
    schema: updateCompanyRequestSchema,
    async submit(request) {
      await companies.update(company.id, request);
      // The menu and the choice of a company show its name too. What can't be read now is read later.
      await Promise.allSettled([readAgain(), reload()]);
    },
    invalidate: ['settings:companies:'],
    success: 'Şirket bilgileri güncellendi.',
    fallback: 'Güncellenemedi.',
  });
  /** Shows what the service holds by then: a tax number or office that was emptied has stayed. */
  const save = async () => {
    const answer = await form.save();
    if (answer) form.reset();
    return answer;
  };
  return (
    <FormScreen form={{ ...form, save }} stayOpen testID="company">
      <TextField label="Şirket adı" required {...form.field('name')} />
      <TextField label="Vergi numarası" {...form.field('taxIdentifier')} />
      <TextField label="Vergi dairesi" {...form.field('taxOffice')} />
    </FormScreen>
  );
}
