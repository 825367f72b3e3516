/*
 * Shows the platform summary: six counts, links to the three lists and the latest leads and
 * organizations. One query supplies the numbers and both recent lists, so they load and fail
 * together. The count tiles and the links share the same three navigation handlers.
 */
import { useRouter } from 'expo-router';
import Building from 'lucide-react-native/icons/building';
import Megaphone from 'lucide-react-native/icons/megaphone';
import Users from 'lucide-react-native/icons/users';
import type { ReactNode } from 'react';
import { useQuery } from '@/data';
import { View } from '@/design-system';
import { LEAD_STATUS_LABELS } from '@/domain';
import { platformApi } from '@/features/platform/platform-api';
import {
  date,
  formatNumber,
  joinTexts,
  kitStyles,
  ListGroup,
  ListItem,
  Muted,
  QueryScreen,
  SectionTitle,
  StatTile,
} from '@/ui';

export default function PlatformSummaryScreen() {
  const router = useRouter();
  // The handlers carry no filter, so a tile such as the one for suspended organizations opens the
  // same list as the one for the total.
  const openLeads = () => router.push('/platform/leads');
  const openOrganizations = () => router.push('/platform/organizations');
  const openUsers = () => router.push('/platform/users');
  // The hook is called inside the JSX, yet still unconditionally on each render, as React
  // requires. An early return placed above it would break that. In the callback, a recent lead
  // opens its own page, while a recent organization opens the list. An organization without owners
  // shows "sahip yok", because `owners[0]` is then undefined.
  return (
    <QueryScreen query={useQuery(platformApi.summary())} testID="platform-summary">
      {({ leads, organizations, users, recentLeads, recentOrganizations }) => (
        <>
          <View style={kitStyles.wrapRow}>
            <Count label="Bekleyen demo talebi" count={leads.new} onPress={openLeads} />
            <Count label="Toplam müşteri firma" count={organizations.total} onPress={openOrganizations} />
            <Count
              label="Son 7 günde yeni firma"
              count={organizations.newLast7Days}
              onPress={openOrganizations}
            />
            <Count label="Aktif kullanıcı" count={users.active} onPress={openUsers} />
            <Count label="Askıdaki firma" count={organizations.suspended} onPress={openOrganizations} />
            <Count label="Kilitli kullanıcı" count={users.disabled} onPress={openUsers} />
          </View>
          <ListGroup>
            <ListItem title="Demo talepleri" icon={Megaphone} tone="amber" onPress={openLeads} />
            <ListItem title="Müşteriler" icon={Building} tone="blue" onPress={openOrganizations} />
            <ListItem title="Kullanıcılar" icon={Users} tone="violet" onPress={openUsers} />
          </ListGroup>
          <SectionTitle>Son demo talepleri</SectionTitle>
          <RecentRecords empty="Henüz demo talebi yok.">
            {recentLeads.map(({ id, fullName, companyName, email, status }) => (
              <ListItem
                key={id}
                title={fullName}
                subtitle={joinTexts(companyName || email, LEAD_STATUS_LABELS[status])}
                onPress={() => router.push(`/platform/leads/${id}`)}
              />
            ))}
          </RecentRecords>
          <SectionTitle>Son kayıt olan firmalar</SectionTitle>
          <RecentRecords empty="Henüz kayıt yok.">
            {recentOrganizations.map(({ id, name, owners, createdAt }) => (
              <ListItem
                key={id}
                title={name}
                subtitle={joinTexts(owners[0]?.email ?? 'sahip yok', date(createdAt))}
                onPress={openOrganizations}
              />
            ))}
          </RecentRecords>
        </>
      )}
    </QueryScreen>
  );
}

type CountProps = { label: string; count: number; onPress: () => void };

/**
 * Takes `count` out of the props and passes it on as formatted text; label and handler go through
 * unchanged.
 */
const Count = ({ count, ...tile }: CountProps) => <StatTile value={formatNumber(count)} {...tile} />;

/**
 * Expects the mapped array as its sole child: React then passes that array itself, and its length
 * is the number of rows. A second child beside the map would wrap both in an outer array, so an
 * empty list would no longer show the `empty` text.
 */
const RecentRecords = ({ empty, children }: { empty: string; children: ReactNode[] }) =>
  children.length > 0 ? <ListGroup iconInset={false}>{children}</ListGroup> : <Muted>{empty}</Muted>;
