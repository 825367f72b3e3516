/*
 * Opens the campaign form, empty without an id in the route and otherwise filled with the campaign
 * read for it. The query hook runs before the early return, with null when there is nothing to
 * read, because hooks must run in the same order on each render.
 */
import { useLocalSearchParams } from 'expo-router';
import { campaigns, useQuery } from '@/data';
import { CampaignForm } from '@/features/inventory/pricing/campaign-form';
import { QueryScreen } from '@/ui';

export default function EditCampaignScreen() {
  const { id } = useLocalSearchParams<{ id?: string }>();
  const query = useQuery(id ? campaigns.get(id) : null, { fresh: true });
  if (!id) return <CampaignForm campaign={null} />;
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(campaign) => <CampaignForm campaign={campaign} />}
    </QueryScreen>
  );
}
