/*
 * Shows one lead of the company from the route, giving the shared lead page the company's lead
 * calls and the users as possible assignees.
 */
import { useCardOptions } from '@/data';
import { LeadPage } from '@/features/leads/lead-page';
import { companyLeads } from '@/features/leads/leads-api';
import { RecordRoute } from '@/ui';

export default function LeadScreen() {
  const { users } = useCardOptions(['users']);
  return (
    <RecordRoute read={companyLeads.detail}>
      {(lead) => <LeadPage lead={lead} leads={companyLeads} assignees={users} />}
    </RecordRoute>
  );
}
