/*
 * Lists the company's leads and opens the chosen one on its own route under settings.
 */
import { useRouter } from 'expo-router';
import { LeadList } from '@/features/leads/lead-list';
import { companyLeads } from '@/features/leads/leads-api';

export default function LeadsScreen() {
  const router = useRouter();
  return <LeadList leads={companyLeads} onOpen={(id) => router.push(`/settings/leads/${id}`)} />;
}
