/*
 * Searches for businesses and turns a chosen one into a current account, with an opportunity if
 * asked. `importedPlaces` links a place to its account: the search reads it to mark businesses
 * already taken over, and the import reads it to avoid a second account. Searching needs an active
 * Google Maps integration with a key; importing does not check for one.
 */
import type { z } from 'zod';
import {
  businessSearchRequestSchema,
  createCrmOpportunityRequestSchema,
  createCurrentAccountRequestSchema,
  importBusinessRequestSchema,
} from '@/domain';
import { openAccount } from '../current-accounts/accounts';
import type { AccountAddress } from '../current-accounts/contacts';
import { findByName, type HistoryEvent } from '../history';
import { checked, forbidden, invalid } from '../http';
import { integrationOf } from '../messages/integrations';
import type { CompanyRecords } from '../records';
import { type MemberContext, post, requireMember } from '../route';
import { newOpportunity } from './opportunities';
import { findPlaces, places } from './places';

type Place = Omit<z.output<typeof importBusinessRequestSchema>, 'createOpportunity'>;

/** The account that stands for a place. */
export type ImportedPlace = { placeId: string; currentAccountId: string };

const accountOf = ({ importedPlaces }: CompanyRecords, placeId: string) =>
  importedPlaces.with('placeId', placeId)[0]?.currentAccountId;

/**
 * Page tokens contain offsets that are multiples of this. After a change, a token for an offset
 * that no longer starts a page is refused.
 */
const pageSize = 4;

/** The token of a page belongs to its search: with other texts it is refused. */
const tokenFor = (search: string, region: string, from: number) =>
  Buffer.from(JSON.stringify([search, region, from])).toString('base64url');

function search({ records, body }: MemberContext) {
  const { query, location, pageToken } = body(businessSearchRequestSchema);
  const maps = integrationOf(records, 'google-maps');
  if (!maps?.secret || !maps.isActive)
    throw invalid('Google Maps anahtarı tanımlı değil. Ayarlar › Google Maps bölümünden girin.');
  const region = location || String(maps.config.defaultRegion ?? '');
  const found = findPlaces(query, region);
  // The offsets at which a page may begin: 10 results give 0, 4 and 8.
  const starts = found.flatMap((_, index) => (index % pageSize === 0 ? index : []));
  // The token is never decoded. It is compared with the tokens this search could have issued, so a
  // changed text or offset matches none of them.
  const start = pageToken ? starts.find((from) => tokenFor(query, region, from) === pageToken) : 0;
  // Compared with undefined because 0, the first page, is a valid start.
  if (start === undefined) throw invalid('Sayfa bu aramaya ait değil.');
  const next = start + pageSize;
  return {
    results: found.slice(start, next).map((place) => ({
      ...place,
      existingCurrentAccountId: accountOf(records, place.placeId) ?? null,
    })),
    nextPageToken: next < found.length ? tokenFor(query, region, next) : null,
  };
}

/** "Nalçacı Cad. 118, Selçuklu/Konya" as accounts keep it; any other text stands in the first line. */
function addressFrom(text: string): Pick<AccountAddress, 'line1' | 'district' | 'city'> {
  // The first group is greedy, so the split is at the last comma that fits and a street may
  // contain commas. Without a match the defaults apply: the whole text is `line1`, the district is
  // undefined and the city is empty.
  const [, line1 = text, district, city = ''] = /^(.+), ([^,/]+)\/([^,/]+)$/.exec(text) ?? [];
  return { line1: line1.slice(0, 255), district, city };
}

function openAccountOf(records: CompanyRecords, { name, phone, website, address }: Place): string {
  const request = checked(createCurrentAccountRequestSchema, {
    name,
    phone: phone ?? undefined,
    website: website ?? undefined,
  });
  // The account comes first because the address needs its id.
  const { id: currentAccountId } = records.currentAccounts.create(openAccount(records, request));
  if (address) {
    records.accountAddresses.create({
      ...addressFrom(address),
      currentAccountId,
      label: 'Merkez',
      country: 'TR',
      isDefaultBilling: true,
      isDefaultShipping: true,
    });
  }
  return currentAccountId;
}

/** Opens one account for each place, however often it is imported. */
function importPlace({ records, body, user, can }: MemberContext) {
  // The route asks for `crm.manage` only, and this adds the right to open accounts. It applies
  // even when the place already has one.
  if (!can('currentAccount.create')) throw forbidden();
  const { createOpportunity, ...place } = body(importBusinessRequestSchema);
  const { placeId, name, phone } = place;
  const existing = accountOf(records, placeId);
  const currentAccountId = existing ?? openAccountOf(records, place);
  if (!existing) records.importedPlaces.create({ placeId, currentAccountId });
  const opportunity =
    createOpportunity &&
    records.crmOpportunities.create(
      newOpportunity(
        records,
        checked(createCrmOpportunityRequestSchema, {
          title: name,
          currentAccountId,
          phone,
          source: 'Google Maps',
        }),
        user.id,
      ),
    );
  // Only the account is kept to one per place. Importing again with `createOpportunity` adds
  // another opportunity to the same account, with `created` false.
  return { currentAccountId, created: !existing, opportunityId: opportunity ? opportunity.id : null };
}

export const businessSearchRoutes = [
  post('business-search', requireMember('crm.manage'), search),
  post('business-search/import', requireMember('crm.manage'), importPlace),
];

export const knowSomePlaces: HistoryEvent = {
  daysAgo: 60,
  apply(records) {
    for (const { placeId, name } of places.slice(0, 1)) {
      // Links an account that earlier history has opened, so the search shows this place as
      // already known.
      const { id: currentAccountId } = findByName(records.currentAccounts, name);
      records.importedPlaces.create({ placeId, currentAccountId });
    }
  },
};
