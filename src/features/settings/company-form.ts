import { readAnew, useTenant } from '@/data';
import { updateCompanyRequestSchema } from '@/domain';
import { useEditForm } from '@/ui';
import { type Company, companies } from './company-api';

const KEPT = 'Bu alan boşaltılamaz.';

/** Changes what documents say of the company. `texts` tell how a save ended. */
export function useCompanyForm(company: Company, texts: { success?: string; fallback?: string } = {}) {
  const { reload } = useTenant();
  const query = companies.get(company.id);
  const form = useEditForm({
    ...texts,
    record: company,
    query,
    initialValues: { name: '', taxIdentifier: '', taxOffice: '' },
    schema: updateCompanyRequestSchema,
    // The service would leave them as they are, and the save would seem to have emptied them.
    validate: ({ taxIdentifier, taxOffice }) => ({
      taxIdentifier: Boolean(company.taxIdentifier) && !taxIdentifier.trim() && KEPT,
      taxOffice: Boolean(company.taxOffice) && !taxOffice.trim() && KEPT,
    }),
    async submit(request) {
      await companies.update(company.id, request);
      // The menu and the choice of a company show its name too. What can't be read now is read later.
      await Promise.allSettled([readAnew(query), reload()]);
    },
  });

  /** Shows what the service holds by then: a tax number or office that was emptied has stayed. */
  const save = async () => {
    const answer = await form.save();
    if (answer) form.reset();
    return answer;
  };
  return { ...form, save };
}
