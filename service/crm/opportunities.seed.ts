/*
 * Tells the story of some example opportunities as dated events. Each deal in the table expands
 * into its creation, its talks and at most one move, and further talks stand beside any
 * opportunity. Everything goes through the same functions as real requests, `newOpportunity`,
 * `newActivity` and `moveOpportunity`, so their rules apply here too. Later events find their
 * opportunity by its title.
 */
import {
  type CrmActivityType,
  type CrmStage,
  createCrmActivityRequestSchema,
  createCrmOpportunityRequestSchema,
} from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import type { CompanyRecords } from '../records';
import { now, withAuthor } from '../store';
import { newActivity } from './activities';
import { moveOpportunity, newOpportunity } from './opportunities';

/**
 * The days count back from today, not from the start of the deal.
 */
type Talk = readonly [daysAgo: number, type: CrmActivityType, subject: string, notes?: string];

type Deal = {
  title: string;
  daysAgo: number;
  /**
   * This person owns the opportunity and is also the author of its talks.
   */
  by: keyof Staff;
  /** A current account, or a prospect that has none yet. */
  customer?: string;
  prospect?: string;
  contact?: readonly [name: string, phone?: string, email?: string];
  amount: string;
  currency?: string;
  /** How many days from today it should close; below 0 for days gone by. */
  closesIn?: number;
  /** Where it stands now, and since when. */
  stage: CrmStage;
  /**
   * Without it there is no move, and `stage` is not applied at all: the deal stays where
   * `newOpportunity` puts it. 0 is a valid value and means today.
   */
  movedDaysAgo?: number;
  /**
   * Passed on with the move, so it has no effect without `movedDaysAgo`.
   */
  lostReason?: string;
  /**
   * No talk may be older than the deal itself, or the lookup by title fails.
   */
  talks?: readonly Talk[];
};

/**
 * Titles must be unique, because the first opportunity with a title is taken for talks and moves.
 * The amounts, stages and people are also what `crm.test.ts` builds its expected figures on.
 */
const deals: Deal[] = [
  {
    title: 'Kış sezonu yatak odası takımları',
    daysAgo: 210,
    by: 'salesperson',
    customer: 'Beyaz Ev Mobilya',
    amount: '164000',
    stage: 'WON',
    movedDaysAgo: 171,
    talks: [[204, 'MEETING', 'Katalog üzerinden seçim yapıldı']],
  },
  {
    title: 'Yeni şube açılışı, teşhir mobilyaları',
    daysAgo: 150,
    by: 'manager',
    customer: 'İpek Mobilya Galerisi',
    amount: '92500',
    stage: 'LOST',
    movedDaysAgo: 118,
    lostReason: 'Teslim süresi uzun bulundu, yerel üreticiyle anlaştılar.',
    talks: [
      [146, 'EMAIL', 'Teklif gönderildi'],
      [120, 'CALL', 'Başka bir üreticiyle çalışacaklar'],
    ],
  },
  {
    title: 'Hamburg mağazası için Ceviz serisi',
    daysAgo: 96,
    by: 'manager',
    customer: 'Nordheim Interiors GmbH',
    contact: ['Katrin Vogel', undefined, 'k.vogel@nordheim.test'],
    amount: '18400',
    currency: 'EUR',
    closesIn: 35,
    stage: 'NEGOTIATION',
    movedDaysAgo: 20,
    talks: [
      [94, 'EMAIL', 'Ürün görselleri ve ölçüler gönderildi'],
      [20, 'CALL', 'Nakliyenin kimde kalacağı konuşuldu', 'FOB İzmir istiyorlar; sigorta bizde kalabilir.'],
    ],
  },
  {
    title: '42 odanın dolap, başlık ve çalışma masaları ile lobi oturma gruplarının yenilenmesi',
    daysAgo: 74,
    by: 'owner',
    customer: 'Palmiye Sahil Oteli',
    contact: ['Serkan Aksoy', '0532 555 03 11', 'satinalma@palmiyesahil.test'],
    amount: '1285000',
    closesIn: 48,
    stage: 'PROPOSAL',
    movedDaysAgo: 31,
    talks: [
      [70, 'VISIT', 'Odalarda ölçü alındı', '3. kattaki 6 oda farklı ölçüde; ayrı çizim gerekiyor.'],
      [31, 'EMAIL', 'Teklif ve numune renkleri gönderildi'],
      [6, 'CALL', 'Yönetim kurulu ay sonunda karar verecek'],
    ],
  },
  {
    title: 'Poliklinik bekleme alanı koltukları',
    daysAgo: 41,
    by: 'salesperson',
    customer: 'Deniz Diş Polikliniği',
    contact: ['Dr. Selin Ateş', '0533 555 03 12'],
    amount: '48750.50',
    closesIn: -3,
    stage: 'QUALIFIED',
    movedDaysAgo: 33,
    talks: [[33, 'CALL', 'Bütçe onaylandı, renk seçimi bekleniyor']],
  },
  {
    title: 'Restoran masa ve sandalyeleri',
    daysAgo: 26,
    by: 'salesperson',
    prospect: 'Meram Bağ Evi Restoran',
    contact: ['Tuncay Er', '0535 555 03 13', 'tuncay@merambagevi.test'],
    amount: '76000',
    closesIn: 14,
    stage: 'PROPOSAL',
    movedDaysAgo: 9,
    talks: [
      [25, 'VISIT', 'Mekân görüldü, 18 masa sığıyor'],
      [9, 'EMAIL', 'Teklif gönderildi'],
    ],
  },
  {
    title: 'Toplantı odası mobilyaları',
    daysAgo: 19,
    by: 'owner',
    customer: 'Anka Yazılım A.Ş.',
    amount: '118300',
    stage: 'WON',
    movedDaysAgo: 0,
    talks: [[12, 'MEETING', 'Çizimler onaylandı']],
  },
  {
    title: 'Kreş oyun ve uyku odası',
    daysAgo: 5,
    by: 'salesperson',
    prospect: 'Minik Adımlar Kreşi',
    contact: ['Hatice Bulut', '0536 555 03 14'],
    amount: '0',
    stage: 'NEW',
  },
];

/** What was agreed beside any opportunity. */
const talksWithAccounts: { by: keyof Staff; customer?: string; talk: Talk }[] = [
  { by: 'salesperson', customer: 'Güneş Koleji', talk: [17, 'VISIT', 'Yıl sonu bakım listesi çıkarıldı'] },
  {
    by: 'accountant',
    customer: 'Gökkuşağı İnşaat',
    talk: [8, 'CALL', 'Geciken ödeme için ayın 20’si söylendi'],
  },
  { by: 'manager', talk: [3, 'NOTE', 'Fuar için davetli listesi hazırlanacak'] },
];

/**
 * The author is set around the creation because the request has no field for it. No time is given
 * either, so `newActivity` uses the current one, which is the day of the event.
 */
const record = (records: CompanyRecords, userId: string, [, type, subject, notes]: Talk, belongsTo: object) =>
  withAuthor(userId, () =>
    records.crmActivities.create(
      newActivity(records, createCrmActivityRequestSchema.parse({ type, subject, notes, ...belongsTo })),
    ),
  );

/**
 * The Hamburg deal, for example, gives four events: its creation 96 days ago, talks 94 and 20 days
 * ago, and the move 20 days ago.
 */
function eventsOf(deal: Deal): HistoryEvent[] {
  const { title, daysAgo, by, customer, prospect, contact = [], amount, currency, closesIn } = deal;
  const { stage, movedDaysAgo, lostReason, talks = [] } = deal;
  // Runs when an event is applied, not when the list is built, since the opportunity gets its id
  // only on creation.
  const find = ({ crmOpportunities }: CompanyRecords) => {
    const [opportunity] = crmOpportunities.with('title', title);
    // Reached when a talk or move is dated before the creation; failing here points to the wrong
    // entry in the table.
    if (!opportunity) throw new Error(`There is no opportunity "${title}" yet.`);
    return opportunity.id;
  };
  // A deal without a contact leaves all three undefined, as does a part skipped within one.
  const [contactName, phone, email] = contact;
  return [
    {
      daysAgo,
      apply(records, staff) {
        // The closing date is counted from the day of creation. A deal from 41 days ago with
        // `closesIn` -3 closes 38 days after it, which is 3 days before today.
        const request = createCrmOpportunityRequestSchema.parse({
          title,
          currentAccountId: customer && findByName(records.currentAccounts, customer).id,
          prospectName: prospect,
          contactName,
          phone,
          email,
          amount,
          currency,
          expectedCloseDate:
            closesIn === undefined ? undefined : addDays(turkishDay(now()), daysAgo + closesIn),
        });
        const { id } = staff[by];
        // The same id is used twice: once as the author of the record and once as the owner of the
        // opportunity.
        withAuthor(id, () => records.crmOpportunities.create(newOpportunity(records, request, id)));
      },
    },
    ...talks.map(
      (talk): HistoryEvent => ({
        daysAgo: talk[0],
        apply: (records, staff) => record(records, staff[by].id, talk, { opportunityId: find(records) }),
      }),
    ),
    ...(movedDaysAgo === undefined
      ? []
      : [
          {
            daysAgo: movedDaysAgo,
            // One step leads straight to the final stage; the stages between are not recorded.
            // `lostReason` is undefined for deals that were not lost.
            apply: (records: CompanyRecords) =>
              moveOpportunity(records, find(records), { stage, lostReason }),
          },
        ]),
  ];
}

/**
 * The list is grouped by deal and not sorted by day, so `daysAgo` says when an event happens, not
 * its position.
 */
export const opportunityHistory: HistoryEvent[] = [
  ...deals.flatMap(eventsOf),
  ...talksWithAccounts.map(
    ({ by, customer, talk }): HistoryEvent => ({
      daysAgo: talk[0],
      // Without a customer the activity belongs to nothing, like the note about the fair.
      apply: (records, staff) =>
        record(records, staff[by].id, talk, {
          currentAccountId: customer && findByName(records.currentAccounts, customer).id,
        }),
    }),
  ),
];
