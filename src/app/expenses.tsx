/*
 * Lists expense claims in two boxes: the user's own and everybody's. The permission to approve
 * claims opens the second box, and the box in force decides both the query and the layout. Own
 * claims come in a plain screen with the form for a new claim above them, if the user may create
 * one; the other box is a list without that form.
 */
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { ClaimCard } from '@/features/expenses/claim-card';
import { type ExpenseBox, expenseClaims } from '@/features/expenses/expenses-api';
import { NewClaim } from '@/features/expenses/new-claim';
import {
  FormPanels,
  Muted,
  pullToRefresh,
  QueryList,
  QueryView,
  Screen,
  ScrollTabs,
  SectionTitle,
} from '@/ui';

const BOXES: Record<ExpenseBox, string> = { mine: 'Masraflarım', all: 'Tüm beyanlar' };
const TABS = [
  { key: 'mine', label: BOXES.mine },
  { key: 'all', label: BOXES.all },
] as const;

export default function ExpenseClaimsScreen() {
  const { can } = usePermissions();
  const maySeeAll = can(Permission.EXPENSE_CLAIM_APPROVE);
  const [chosen, choose] = useState<ExpenseBox>('mine');
  // Overrules the chosen tab when the permission is absent, so that a choice of 'all' kept in
  // state can't request that box.
  const box = maySeeAll ? chosen : 'mine';
  const claims = useQuery(expenseClaims.list(box));
  const head = maySeeAll && <ScrollTabs tabs={TABS} active={box} onChange={choose} />;
  if (box === 'all') {
    return (
      <QueryList
        query={claims}
        head={head}
        header={<SectionTitle>{BOXES.all}</SectionTitle>}
        empty={{ title: 'Masraf beyanı yok.' }}
      >
        {(claim) => <ClaimCard claim={claim} />}
      </QueryList>
    );
  }
  return (
    <Screen head={head} {...pullToRefresh(claims)}>
      {can(Permission.EXPENSE_CLAIM_CREATE) && (
        <FormPanels>
          <NewClaim />
        </FormPanels>
      )}
      <SectionTitle>{BOXES.mine}</SectionTitle>
      <QueryView query={claims}>
        {(rows) =>
          rows.length === 0 ? (
            <Muted>Masraf beyanı yok.</Muted>
          ) : (
            rows.map((claim) => <ClaimCard key={claim.id} claim={claim} />)
          )
        }
      </QueryView>
    </Screen>
  );
}
