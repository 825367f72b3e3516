/*
 * Lists the companies of the caller's organization and changes the basic details of the one the
 * request is made for. Both answers go through the same view, which turns missing tax details into
 * null.
 */
import { updateCompanyRequestSchema } from '@/domain';
import { forbidden } from '../http';
import { get, patch, requireMember } from '../route';
import type { Stored } from '../store';
import type { Company } from '../users/tenants';

const view = ({ id, name, taxIdentifier, taxOffice }: Stored<Company>) => ({
  id,
  name,
  taxIdentifier: taxIdentifier ?? null,
  taxOffice: taxOffice ?? null,
});

export const companyInfoRoutes = [
  get('companies', requireMember('company.view'), ({ service, company }) =>
    service.companies.with('organizationId', company.organizationId).map(view),
  ),
  patch('companies/:id', requireMember('company.update'), ({ service, company, param, body }) => {
    // The caller's rights are those in the company that the request is made for.
    if (param('id') !== company.id) throw forbidden();
    // The defaults apply only to fields that are undefined, so a field left out keeps its stored
    // value.
    const {
      name = company.name,
      taxIdentifier = company.taxIdentifier,
      taxOffice = company.taxOffice,
    } = body(updateCompanyRequestSchema);
    return view(service.companies.update(company.id, { name, taxIdentifier, taxOffice }));
  }),
];
