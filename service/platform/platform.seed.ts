/*
 * Fills the service with sample customers and inquiries spread over the past. openPlatform turns
 * three tables into events, sorts them from oldest to newest and applies each under its own time,
 * so that records come into the store in the order of their dates. openCustomer builds one
 * customer from the owner down to the colleagues, and takeInquiry makes one lead, either for the
 * service itself or for a company. Colleagues are named by the number of users already there, so a
 * change in the tables or their days also changes the names that follow.
 */
import type { ServiceRecords } from '../records';
import { type Stored, withTime } from '../store';
import { newUser } from '../users/sign-up';
import type { Company } from '../users/tenants';
import type { Lead } from './leads';

/** Days since they signed up and signed in last, the owner, and how many companies and colleagues there are. */
type Customer = [
  daysAgo: number,
  lastLogin: number | null,
  name: string,
  owner: string,
  email: string,
  companies: number,
  colleagues: number,
];

/**
 * In the second place 0 is a sign-in today, while null means there was none and leaves the
 * customer's users unverified. Colleagues join the first company, so their number has no effect in
 * a row with 0 companies.
 */
const customers: Customer[] = [
  [402, 1, 'Karaca Gıda', 'Hasan Karaca', 'hasan@karacagida.test', 2, 6],
  [371, 88, 'Yıldız Tekstil', 'Nermin Yıldız', 'nermin@yildiztekstil.test', 1, 3],
  [310, 3, 'Anadolu Yapı Malzemeleri', 'Osman Tunç', 'osman@anadoluyapi.test', 1, 4],
  [264, 0, 'Mavi Deniz Su Ürünleri', 'Selin Aksoy', 'selin@mavideniz.test', 1, 2],
  [
    198,
    12,
    'Kapadokya Bağcılık, Şarapçılık, Turizm ve Organizasyon Hizmetleri',
    'Emre Bağcı',
    'emre.bagci@kapadokyabagcilik.test',
    3,
    8,
  ],
  [151, 2, 'Güneş Oto Yedek Parça', 'Fatih Güneş', 'fatih@gunesoto.test', 1, 1],
  [97, null, 'Lale Kırtasiye', 'Lale Ersoy', 'lale@lalekirtasiye.test', 0, 0],
  [64, 5, 'Doruk Makine', 'Kerem Doruk', 'kerem@dorukmakine.test', 1, 5],
  [33, 1, 'Ege Zeytincilik', 'Pınar Uslu', 'pinar@egezeytin.test', 1, 2],
  [12, 9, 'Demirel Nakliyat', 'Yusuf Demirel', 'yusuf@demirelnakliyat.test', 1, 0],
  [5, 1, 'Petek Bal Ürünleri', 'Arzu Petek', 'arzu@petekbal.test', 1, 1],
  [2, 0, 'Söğüt Fidancılık', 'Mehmet Söğüt', 'mehmet@sogutfidan.test', 1, 0],
];

/**
 * Nine first names and eight last names have no common divisor, so a pair comes back only after 72
 * users. With 10 users in the store the next one takes index 1 here and index 2 below: Gizem
 * Çetin. Lists of equal length would tie each first name to a single last name.
 */
const firstNames = ['Deniz', 'Gizem', 'Halil', 'İrem', 'Kaan', 'Leyla', 'Mert', 'Nazlı', 'Okan'];
const lastNames = ['Acar', 'Bulut', 'Çetin', 'Duman', 'Ekinci', 'Fidan', 'Güler', 'Işık'];

/** As the lists differ in length, the same name comes only after many others. */
const nameOfNext = ({ users }: ServiceRecords) => {
  // The count moves on only when a user is created, so two calls without a creation between them
  // give the same name.
  const count = users.all().length;
  return `${firstNames[count % firstNames.length]} ${lastNames[count % lastNames.length]}`;
};

/**
 * Only the name, the email and the days are required. What an entry leaves out gets its default in
 * takeInquiry, so an entry without a status is a new lead.
 */
type Inquiry = Partial<Lead> & Pick<Lead, 'fullName' | 'email'> & { daysAgo: number };

/**
 * The order of the entries here doesn't matter, as openPlatform sorts by daysAgo.
 */
const demoRequests: Inquiry[] = [
  {
    daysAgo: 120,
    fullName: 'Tolga Erdem',
    companyName: 'Erdem Ambalaj',
    email: 'tolga@erdemambalaj.test',
    phone: '0532 555 12 20',
    status: 'WON',
    industry: 'Üretim',
    employeeRange: '11-50',
    interestedModules: ['uretim', 'stok-depo'],
    internalNote: 'Yıllık paketle başladı.',
  },
  {
    daysAgo: 74,
    fullName: 'Sibel Aydemir',
    email: 'sibel.aydemir@posta.test',
    type: 'GENERAL_CONTACT',
    status: 'LOST',
    message: 'Öğrenciler için ücretsiz sürüm var mı?',
  },
  { daysAgo: 41, fullName: 'Best SEO Service', email: 'offer@rank-first.test', status: 'SPAM' },
  {
    daysAgo: 19,
    fullName: 'Burak Öztürk',
    companyName: 'Öztürk Mali Müşavirlik ve Bağımsız Denetim A.Ş.',
    email: 'burak@ozturkmusavirlik.test',
    phone: '0312 555 40 40',
    contactPreference: 'PHONE',
    type: 'TECHNICAL_PARTNERSHIP',
    status: 'QUALIFIED',
    message: 'Müşterilerimizin fişlerini kendi programımıza aktarmak istiyoruz.',
  },
  {
    daysAgo: 8,
    fullName: 'Hande Yalçın',
    companyName: 'Yalçın Eczane Deposu',
    email: 'hande@yalcindepo.test',
    phone: '0533 555 78 90',
    status: 'CONTACTED',
    industry: 'Sağlık',
    employeeRange: '51-200',
    estimatedUserCount: 25,
    currentSoftware: 'Excel',
    interestedModules: ['stok-depo', 'satis', 'fatura-e-belge'],
  },
  {
    daysAgo: 3,
    fullName: 'Umut Şeker',
    companyName: 'Şeker Pastaneleri',
    email: 'umut+demo@sekerpastane.test',
    phone: '0534 555 21 43',
    contactPreference: 'EITHER',
    industry: 'Perakende',
    employeeRange: '11-50',
    estimatedUserCount: 12,
    currentSoftware: 'Defter ve yazar kasa',
    interestedModules: ['finans', 'satis', 'subeler-arasi-sevk'],
    message: 'Üç şubemiz var. Akşamları kasaları tek yerden görmek istiyorum.',
  },
  {
    daysAgo: 1,
    fullName: 'Ceren Toprak',
    email: 'ceren.toprak@posta.test',
    contactPreference: 'EMAIL',
    interestedModules: ['cari-hesaplar'],
  },
];

/** Those who wrote to the furniture maker by the form on its own site. */
const furnitureInquiries: Inquiry[] = [
  {
    daysAgo: 46,
    fullName: 'Serkan Bilgin',
    companyName: 'Bilgin Mimarlık',
    email: 'serkan@bilginmimarlik.test',
    phone: '0535 555 66 10',
    type: 'SALES_INQUIRY',
    status: 'QUALIFIED',
    industry: 'Mimarlık',
    message: 'Otel projemiz için 40 oda mobilyası fiyatı istiyoruz.',
  },
  {
    daysAgo: 15,
    fullName: 'Gül Tekin',
    email: 'gul.tekin@posta.test',
    type: 'GENERAL_CONTACT',
    status: 'CONTACTED',
    message: 'Selçuklu mağazanız pazar günü açık mı?',
  },
  {
    daysAgo: 2,
    fullName: 'Orhan Kılıç',
    companyName: 'Kılıç Kafe',
    email: 'orhan@kilickafe.test',
    phone: '0536 555 31 13',
    contactPreference: 'PHONE',
    type: 'SALES_INQUIRY',
    message: 'Bahçe için 20 masa, 80 sandalye.',
  },
];

/**
 * Besides the whole days, timeBefore takes off up to 239 minutes that depend on the number of
 * days, so the same number gives the same shift and events don't all fall at one hour. For 8 days,
 * 8 × 37 = 296 leaves 56 after 240, which makes 8 days and 56 minutes. As the shift stays below
 * four hours, a greater number of days is still the earlier time.
 */
const dayMs = 86_400_000;
/** So many days ago, at one time or another. */
const timeBefore = (daysAgo: number) =>
  new Date(Date.now() - daysAgo * dayMs - ((daysAgo * 37) % 240) * 60_000);

/**
 * The order follows the ids: the organization needs its owner, the companies need the
 * organization, and the memberships need both a user and a company.
 */
function openCustomer(service: ServiceRecords, customer: Customer) {
  const [, lastLogin, name, owner, email, companyCount, colleagueCount] = customer;
  const domain = email.replace(/.*@/, '');
  const person = (fullName: string, address: string, lastLoginAt?: string) => {
    // Keeps the first two words and drops a third, so a full name in the tables has to be two
    // words.
    const [firstName = '', lastName = ''] = fullName.split(' ');
    return service.users.create({
      ...newUser,
      email: address,
      firstName,
      lastName,
      status: lastLogin === null ? 'PENDING_VERIFICATION' : 'ACTIVE',
      lastLoginAt,
    });
  };
  // Only the owner is given this time. Colleagues get none, though their status follows the
  // owner's, since person reads lastLogin from the customer for all of them.
  const lastLoginAt = lastLogin === null ? undefined : timeBefore(lastLogin).toISOString();
  const { id: ownerId } = person(owner, email, lastLoginAt);
  // One customer is suspended, picked out by its name. Renaming it in the table without doing so
  // here would leave nobody suspended.
  const { id: organizationId } = service.organizations.create({
    name,
    ownerId,
    suspendedAt: name === 'Yıldız Tekstil' ? timeBefore(30).toISOString() : null,
  });
  // The first company bears the customer's own name and the others a number from 2 on: three
  // companies become "X", "X 2" and "X 3".
  const companies = Array.from({ length: companyCount }, (_, index) =>
    service.companies.create({ organizationId, name: index === 0 ? name : `${name} ${index + 1}` }),
  );
  for (const { id } of companies) {
    service.memberships.create({ userId: ownerId, companyId: id, role: 'OWNER' });
  }
  const [company] = companies;
  // Without a company there is nothing for colleagues to be members of, so the customer ends with
  // the owner and the organization.
  if (!company) return;
  // Counting from 1 keeps the addresses within a domain apart. The owner is a member of every
  // company of the customer, the colleagues of the first one only.
  for (let count = 1; count <= colleagueCount; count += 1) {
    const { id } = person(nameOfNext(service), `calisan${count}@${domain}`);
    service.memberships.create({ userId: id, companyId: company.id, role: 'SALES_USER' });
  }
}

/**
 * daysAgo is taken out so that it isn't stored with the lead. The inquiry is spread last, so that
 * its own fields replace the defaults: a status of WON wins over NEW. A companyId of null marks a
 * request made to the service itself, not to one of its companies.
 */
function takeInquiry(service: ServiceRecords, companyId: string | null, { daysAgo, ...inquiry }: Inquiry) {
  service.leads.create({
    companyId,
    type: 'DEMO_REQUEST',
    status: 'NEW',
    interestedModules: [],
    source: 'website',
    consentAcceptedAt: timeBefore(daysAgo).toISOString(),
    ip: '203.0.113.77',
    userAgent: 'Mozilla/5.0 (Linux; Android 15) Chrome/142.0 Mobile',
    ...inquiry,
  });
}

/** The other customers of the service, and those who may become some. */
export function openPlatform(service: ServiceRecords, furniture: Stored<Company>) {
  // Each event holds a function and not a finished record, because nothing may be created before
  // the three tables are sorted together.
  const events = [
    ...customers.map((customer) => ({ daysAgo: customer[0], apply: () => openCustomer(service, customer) })),
    ...demoRequests.map((inquiry) => ({
      daysAgo: inquiry.daysAgo,
      apply: () => takeInquiry(service, null, inquiry),
    })),
    ...furnitureInquiries.map((inquiry) => ({
      daysAgo: inquiry.daysAgo,
      apply: () => takeInquiry(service, furniture.id, inquiry),
    })),
  ];
  // More days ago comes first, so the run begins at 402 days and ends at 1. Events of the same day
  // keep the order above, as the sort is stable: at 2 days the new customer comes before the
  // inquiry to the furniture maker.
  for (const { daysAgo, apply } of events.sort((a, b) => b.daysAgo - a.daysAgo)) {
    withTime(timeBefore(daysAgo), apply);
  }
}
