/*
 * Lists the company's users as read-only cards, with a badge for those whose status is not ACTIVE.
 */
import { companyUsers, useQuery, userLabel } from '@/data';
import { USER_STATUS_LABELS } from '@/domain';
import { EnumBadge, Explanation, QueryList, RecordCard } from '@/ui';

export default function UsersScreen() {
  return (
    <QueryList
      query={useQuery(companyUsers())}
      header={<Explanation>Yeni kullanıcılar web veya masaüstünden e-postayla davet edilir.</Explanation>}
      testID="users"
    >
      {(user) => {
        const { email, status } = user;
        // The label can equal the email; the card then leaves out its second line, so that the
        // address does not stand there twice.
        const name = userLabel(user);
        return (
          <RecordCard
            title={name}
            lines={[name !== email && email]}
            badge={status !== 'ACTIVE' && <EnumBadge value={status} labels={USER_STATUS_LABELS} />}
          />
        );
      }}
    </QueryList>
  );
}
