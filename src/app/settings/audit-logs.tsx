/*
 * Pages through the audit log. page is what the user asked for, while shown holds the last page
 * that arrived, so the old rows stay in view between two pages; the footer steps page and is
 * locked while a query loads.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { auditLogs } from '@/features/access/access-api';
import { Button, ButtonRow, dateTime, joinTexts, QueryScreen, RecordCard } from '@/ui';

export default function AuditLogsScreen() {
  const [page, setPage] = useState(1);
  const query = useQuery(auditLogs.page(page));
  // The last page stays until the next one has come.
  const [shown, setShown] = useState({ page, data: query.data });
  // Set during rendering, so React renders again at once with the new rows. The comparison with
  // shown.data ends the loop. Going from page 2 to 3, the key below stays 2 until page 3 has come.
  if (query.data && query.data !== shown.data) setShown({ page, data: query.data });
  // One page is assumed before the first answer, which keeps the footer hidden.
  const pages = shown.data?.meta.totalPages ?? 1;

  return (
    <QueryScreen
      // Each page is read from its top.
      key={shown.page}
      query={{ ...query, data: shown.data }}
      footer={
        pages > 1 && (
          <ButtonRow>
            <Button
              label={`← ${page}/${pages}`}
              variant="secondary"
              disabled={page === 1 || query.loading}
              onPress={() => setPage(page - 1)}
            />
            <Button
              label="Sonraki →"
              variant="secondary"
              disabled={page >= pages || query.loading}
              onPress={() => setPage(page + 1)}
            />
          </ButtonRow>
        )
      }
      testID="audit-logs"
    >
      {({ items }) =>
        items.map(({ id, createdAt, action, module, userEmail }) => (
          <RecordCard
            key={id}
            title={joinTexts(action, module)}
            lines={[joinTexts(dateTime(createdAt), userEmail)]}
          />
        ))
      }
    </QueryScreen>
  );
}
