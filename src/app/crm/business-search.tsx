/*
 * Searches for businesses by text and place, shows the results page by page and turns a result
 * into a current account, on request with an opportunity as well. The found results are held
 * together with the request that produced them, and further pages are asked for with that request,
 * not with what the fields contain by then. Answers to imports are kept apart from the results and
 * handed down to the cards, which choose their badge and buttons by them.
 */
import { useState } from 'react';
import { callPhone, openAddress } from '@/business/contact';
import { Permission, usePermissions } from '@/data';
import type { BusinessSearchRequest } from '@/domain';
import {
  type BusinessImportResult,
  type BusinessSearchPage,
  type BusinessSearchResult,
  crmApi,
} from '@/features/crm/crm-api';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  EmptyState,
  formatNumber,
  Muted,
  Panel,
  RecordCard,
  Screen,
  StatusBadge,
  TextField,
  useAction,
} from '@/ui';

/** What was found so far, and the texts that its next page belongs to. */
type Search = BusinessSearchPage & { request: BusinessSearchRequest };

export default function BusinessSearchScreen() {
  const [query, setQuery] = useState('');
  const [location, setLocation] = useState('');
  const [search, setSearch] = useState<Search>();
  // Keyed by placeId and not emptied by a new search, so a business imported earlier still shows
  // its answer when it turns up again.
  const [imports, setImports] = useState<Record<string, BusinessImportResult>>({});
  const { busy, run } = useAction();

  const start = () =>
    run(
      'search',
      async () => {
        // The same object is sent and stored. Its identity marks the search: a later search for
        // equal texts has another object and counts as a different one.
        const request = { query, location };
        setSearch({ request, ...(await crmApi.searchBusinesses(request)) });
      },
      { fallback: 'Arama yapılamadı.' },
    );
  const readMore = ({ request, nextPageToken }: Search) =>
    run(
      'more',
      async () => {
        // The stored request goes out again with the token of the next page. The new state takes
        // its token from the page that came, not from the state before, so the button for more
        // goes away once a page brings no token. The request object is passed on unchanged, or the
        // comparison below would fail for the page after this one.
        const page = await crmApi.searchBusinesses({ ...request, pageToken: nextPageToken ?? undefined });
        // By now the user may have searched for something else.
        setSearch(
          (last) =>
            last &&
            (last.request === request
              ? { request, ...page, results: [...last.results, ...page.results] }
              : last),
        );
      },
      { fallback: 'Arama yapılamadı.' },
    );

  const onEnter = {
    returnKeyType: 'search',
    // The search key on the keyboard doesn't pass through the button and its disabled state, so a
    // blank query has to be stopped here too.
    onSubmitEditing: () => void (query.trim() && start()),
  } as const;

  return (
    <Screen testID="business-search">
      <Panel>
        <TextField
          label="Ne arıyorsunuz?"
          required
          placeholder="ör. mobilyacı, oto yedek parça, eczane"
          value={query}
          onChange={setQuery}
          {...onEnter}
        />
        <TextField
          label="Nerede (boşsa ayardaki bölge)"
          placeholder="ör. Konya Selçuklu"
          value={location}
          onChange={setLocation}
          {...onEnter}
        />
        <Button label="Ara" loading={busy === 'search'} disabled={!query.trim()} onPress={start} />
        <Muted>Sonuçlar Google Maps’ten gelir. Anahtar Ayarlar › Google Maps bölümünden girilir.</Muted>
      </Panel>
      {search?.results.length === 0 && (
        <EmptyState title="Sonuç bulunamadı" description="Aramayı genişletin veya farklı bir bölge yazın." />
      )}
      {search?.results.map((result) => (
        <BusinessCard
          key={result.placeId}
          business={result}
          imported={imports[result.placeId]}
          onImport={(answer) => setImports((last) => ({ ...last, [result.placeId]: answer }))}
        />
      ))}
      {search?.nextPageToken && (
        <Button
          label="Daha fazla sonuç"
          variant="secondary"
          loading={busy === 'more'}
          onPress={() => readMore(search)}
        />
      )}
    </Screen>
  );
}

type BusinessCardProps = {
  business: BusinessSearchResult;
  /** What came of its import since the screen was opened. */
  imported: BusinessImportResult | undefined;
  onImport: (answer: BusinessImportResult) => void;
};

/**
 * Narrows the type as well, so the calls below get a string. A missing address is tested as empty
 * text and fails, as does one without http or https in front; the card then has no button for it.
 */
const isWebAddress = (address: string | null | undefined): address is string =>
  /^https?:\/\//i.test(address ?? '');

/** A business that was found, and the way to its account or to make one of it. */
function BusinessCard({ business, imported, onImport }: BusinessCardProps) {
  const { name, rating, ratingCount, category, address, phone, website, mapsUrl } = business;
  const { can } = usePermissions();
  const wayTo = useWayTo();
  // Each card has its own, so that one import doesn't free the buttons of another.
  const { busy, run } = useAction();
  const add = async (withOpportunity: boolean) => {
    // The key is the same for both kinds of import, as the buttons only ask whether anything is
    // running. The answer isn't kept here: it goes up to the screen and comes back as the imported
    // prop.
    const answer = await run('import', () => crmApi.importBusiness(business, withOpportunity), {
      fallback: 'Eklenemedi.',
    });
    if (answer) onImport(answer);
  };

  // The answer of an import made here goes before the account that the search already knew. Either
  // one is enough to take away both add buttons, so a business with an account isn't offered for
  // import again.
  const accountId = imported?.currentAccountId ?? business.existingCurrentAccountId;
  const openAccount = accountId ? wayTo(`/current-accounts/${accountId}`) : undefined;
  const openOpportunity = imported?.opportunityId ? wayTo(`/crm/${imported.opportunityId}`) : undefined;
  const mayAdd = !accountId && can(Permission.CURRENT_ACCOUNT_CREATE);
  // Comparing with null lets a rating of 0 be shown and leaves out only a missing one; a missing
  // count reads as 0.
  return (
    <RecordCard
      title={name}
      amount={rating != null && `★ ${formatNumber(rating)} (${ratingCount ?? 0})`}
      badge={
        accountId && <StatusBadge label={imported?.created ? 'Cari eklendi' : 'Zaten cari'} tone="success" />
      }
      lines={[category, address, phone]}
      actions={[
        openAccount && { label: 'Cari kartı aç', onPress: openAccount },
        openOpportunity && { label: 'Fırsatı aç', onPress: openOpportunity },
        mayAdd && { label: 'Cari olarak ekle', busy: busy !== null, onPress: () => add(false) },
        mayAdd && { label: 'Cari + fırsat', disabled: busy !== null, onPress: () => add(true) },
        phone ? { label: 'Ara', onPress: () => void callPhone(phone) } : null,
        isWebAddress(website) && { label: 'Web sitesi', onPress: () => void openAddress(website) },
        isWebAddress(mapsUrl) && { label: 'Haritada aç', onPress: () => void openAddress(mapsUrl) },
      ]}
    />
  );
}
