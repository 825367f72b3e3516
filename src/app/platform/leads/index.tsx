/*
 * Binds the shared lead list to the platform's calls and opens the tapped lead.
 */
import { useRouter } from 'expo-router';
import { LeadList } from '@/features/leads/lead-list';
import { platformLeads } from '@/features/leads/leads-api';

export default function PlatformLeadsScreen() {
  const router = useRouter();
  return <LeadList leads={platformLeads} onOpen={(id) => router.push(`/platform/leads/${id}`)} />;
}
