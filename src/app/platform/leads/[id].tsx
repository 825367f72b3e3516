/*
 * Shows one lead on the shared lead page, bound to the platform's lead calls, with the demo access
 * panel added as its child.
 */
import { toOptions, useQuery } from '@/data';
import { DemoAccessPanel } from '@/features/leads/demo-access-panel';
import { LeadPage } from '@/features/leads/lead-page';
import { leadAssignees, platformLeads } from '@/features/leads/leads-api';
import { RecordRoute } from '@/ui';

export default function PlatformLeadScreen() {
  const operators = useQuery(leadAssignees()).data;
  // Operators without a name are listed by e-mail alone. The lead does not wait for this query.
  const assignees = toOptions(operators, ({ name, email }) => (name ? `${name} (${email})` : email));
  return (
    <RecordRoute read={platformLeads.detail}>
      {(lead) => (
        <LeadPage lead={lead} leads={platformLeads} assignees={assignees}>
          <DemoAccessPanel lead={lead} />
        </LeadPage>
      )}
    </RecordRoute>
  );
}
