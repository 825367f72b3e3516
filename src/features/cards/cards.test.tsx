/*
 * Plays through the screens of loans, departments, representatives, projects and fixed assets as a
 * signed-in user, on a fake service. A test opens a path, presses and types by the Turkish labels,
 * and then reads either the screen or the data calls to see what was really stored. Several tests
 * lose or change an answer of the service to check that a repeated save does its work once. Codes
 * such as KRD0002 belong to the sample data, and the next free code depends on how many cards it
 * holds.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { cards } from '@/data';
import { changeAnswers, startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { fixedAssets, loans } from './assets-and-loans-api';

/**
 * Signs in before rendering, since the screens load their data as soon as they appear. The service
 * is returned for tests that make it fail; the email picks another user, with other rights.
 */
async function openAt(initialUrl: string, email?: string) {
  const { service } = await startSignedIn({ email });
  renderRouter('./src/app', { initialUrl });
  return service;
}

/**
 * Throws when the code isn't there, so that a test stops with a clear message instead of going on
 * with undefined.
 */
async function findByCode<Card extends { code: string }>(
  list: { fetch: () => Promise<Card[]> },
  code: string,
) {
  const card = (await list.fetch()).find((one) => one.code === code);
  if (!card) throw new Error(`There is no ${code}.`);
  return card;
}

describe('a loan', () => {
  test('pays the instalment that the sheet was opened for, and not the next after a lost answer', async () => {
    const service = await openAt('/cards/loans');
    await press(/^KRD0002/);
    // The payment reaches the service but its answer is lost. The sheet has to end up closed with
    // instalment 5 offered, and paidCount must be 4: a retry that paid the next instalment would
    // make it 5.
    service.fail({ outcome: 'drop-response', on: /pay$/ });
    await press('4. taksiti öde');
    await screen.findByRole('button', { name: /^Ödeme hesabı: Ticari Hesap/ });
    type('Gecikme bedeli', '12,5');
    await press('Ödemeyi kaydet');
    await screen.findByRole('button', { name: '5. taksiti öde' });
    expect(screen.queryByText('Taksit ödemesi')).toBeNull();
    const { id } = await findByCode(loans.list('ALL'), 'KRD0002');
    const { paidCount, installments, payments } = await loans.get(id).fetch({ fresh: true });
    expect(paidCount).toBe(4);
    // Index 3 is the fourth instalment. The late fee of 12.5 is added to its total, and closeTo
    // allows for the rounding of floating-point sums.
    const due = Number(installments[3]?.total) + 12.5;
    expect(payments.map(({ amount }) => Number(amount))).toContainEqual(expect.closeTo(due, 2));
  });

  test('tells in its sheet why a payment was refused, and is closed by the next', async () => {
    await openAt('/cards/loans');
    await press(/^KRD0002/);
    await press('Erken kapat');
    // A word is no amount, so the sheet stays open with the error, and its title is still there
    // for the second try.
    type('Erken kapama komisyonu', 'yüz');
    await press('Ödemeyi kaydet');
    await screen.findByText('Geçerli bir tutar girin.');
    screen.getByText('Erken kapama');
    type('Erken kapama komisyonu', '100');
    await press('Ödemeyi kaydet');
    await screen.findByText(/Kredi erken kapatıldı\./);
    screen.getByLabelText('Durum: Kapandı');
  });

  test('is taken with a plan in sight, stands in the list at once, and is cancelled with its plan', async () => {
    await openAt('/cards/loans');
    await press('Yeni kredi');
    await screen.findByDisplayValue('KRD0004');
    await press(/^Kullanım \/ ödeme hesabı/);
    // Choosing the euro account turns the label of the amount to EUR; going back to the other
    // account turns it to TRY, before anything is typed.
    await press(/^Avro Hesabı/);
    screen.getByLabelText('Kredi tutarı (EUR)');
    await press(/^Kullanım \/ ödeme hesabı/);
    await press(/^Ticari Hesap/);
    type('Kredi tutarı (TRY)', '120.000');
    type('Yıllık faiz (%)', '36');
    await press(/^Ödeme tipi/);
    await press(/^Eşit anaparalı/);
    // 120,000 over 12 months repays 10,000 each. The first month adds 3% interest, 3,600, and 180
    // of tax, which makes 13,780. The debt falls by 10,000 a month, so the interest comes to 3% of
    // 780,000, 23,400; with 1,170 of tax that is 24,570.
    await screen.findByLabelText('İlk taksit: ₺13.780,00, Toplam ₺144.570,00');
    screen.getByLabelText(/^Yıllık maliyet: .*, Faiz\+vergi ₺24\.570,00$/);
    await press('Krediyi kaydet');
    await screen.findByText(/Kredi kaydedildi · ₺120\.000,00/);
    // Going back shows the list, which must already hold the new loan without a reload.
    act(() => router.back());
    await press(/^KRD0004/);
    await press('Diğer işlemler');
    await press('İptal et');
    type('İptal nedeni', 'Yanlış girildi');
    await press('İptal et');
    await screen.findByText(/^1\. .* · İptal$/);
  });

  // No account is chosen on the way, and the loan must be saved all the same.
  test('is taken without an account that receives it', async () => {
    await openAt('/cards/loans/new');
    await screen.findByDisplayValue('KRD0004');
    type('Kredi tutarı (TRY)', '1000');
    type('Yıllık faiz (%)', '36');
    await press('Krediyi kaydet');
    await screen.findByText(/Kredi kaydedildi · ₺1\.000,00/);
  });
});

test('a department keeps a manager who has left, and never lies below itself', async () => {
  await startSignedIn();
  const production = await findByCode(cards.departments.list(), 'U');
  // The id is split off because update takes it separately from the card's other fields.
  const { id, ...shop } = await findByCode(cards.departments.list(), 'SM');
  const { employees } = await cards.departments.get(id).fetch();
  const formerEmployee = employees.find(({ status }) => status === 'LEFT');
  // Prepared through the data calls, as the case needs a manager who is no longer employed. The
  // sheet must then show that name, and saving another field must not drop it.
  await cards.departments.update(id, { ...shop, managerEmployeeId: formerEmployee?.id });

  renderRouter('./src/app', { initialUrl: '/cards/departments' });
  await press(/^SM · .* düzenle$/);
  await screen.findByRole('button', { name: 'Yönetici: Oya Tuncer' });
  type('Aylık gider bütçesi (₺)', '1.250,50');
  await press('Kaydet');
  // The save runs on after the press, so the list is read until it shows the budget; 1.250,50 as
  // typed is stored as 1250.50.
  await waitFor(async () =>
    expect(await findByCode(cards.departments.list(), 'SM')).toMatchObject({
      monthlyBudget: '1250.50',
      managerName: 'Oya Tuncer',
    }),
  );

  await press(/^U · .* düzenle$/);
  await press(/^Üst departman/);
  // Another department is offered as parent, which proves that the list has loaded; only then does
  // the absence of Üretim mean something.
  await screen.findByRole('button', { name: 'Satış' });
  expect(screen.queryByRole('button', { name: /^Üretim/ })).toBeNull();
  expect(production.parentId).toBeFalsy();
});

test('a rate that is no number stops the save of a representative', async () => {
  await openAt('/cards/sales-reps');
  await press('Can Özdemir düzenle');
  // Two commas make no number, so the old rate must not be overwritten; 3,5 then goes through.
  type('Prim oranı (%)', '2,,5');
  await press('Kaydet');
  await screen.findByText('Geçerli bir sayı girin.');
  type('Prim oranı (%)', '3,5');
  await press('Kaydet');
  await screen.findByText(/Prim %3,5/);
  await press('Can Özdemir sil');
  await press('Sil');
  // Someone whom documents refer to is set inactive instead of deleted, and the message has to say
  // so.
  await screen.findByText(/Can Özdemir belgelerde kullanıldığı için pasife alındı\./);

  // The service may say no more than that it is done.
  changeAnswers(/^DELETE /, () => null);
  await press('Zeynep Kaya sil');
  await press('Sil');
  await screen.findByText(/Zeynep Kaya silindi\./);
});

test('whoever may not know what goods cost sees no half costs of a project', async () => {
  // Signs in as a sales user, for whom the service leaves out the profit. Figures built on costs
  // then show a dash, while income stays readable.
  await openAt('/cards/projects', 'satis@ornek.test');
  await press(/^PRJ-0001/);
  await screen.findByText(/^Gider ₺/);
  for (const figure of ['Maliyet', 'Kâr', 'Bütçe kullanımı'])
    expect(screen.getAllByLabelText(new RegExp(`^${figure}: —`))).not.toHaveLength(0);
  await press('Geri');
  expect(await screen.findAllByText(/^Gelir ₺[\d.,]+$/)).not.toHaveLength(0);
  // A zero would look like a known amount, so none may appear in place of a missing one.
  expect(screen.queryByText(/₺0,00/)).toBeNull();
});

test('a completed project still takes its last bills, and with documents it stays', async () => {
  await openAt('/cards/projects');
  await press(/^PRJ-0002/);
  await press(/^Durumu değiştir/);
  await press('Tamamlandı');
  await screen.findByText(/Durum: Tamamlandı/);
  await press('Diğer işlemler');
  await press('Sil');
  // The first press picks the menu entry, the second confirms it. The refusal appears in the
  // question, which is then dismissed.
  await press('Sil');
  await screen.findByText(/Kullanımda olan kayıt silinemez\./);
  await press('Vazgeç');
  await press('Düzenle');
  await press('Müşteriyi kaldır');
  await press('Kaydet');
  await waitFor(async () => {
    const project = await findByCode(cards.projects.list({}), 'PRJ-0002');
    expect(project.currentAccountName).toBeFalsy();
  });
  await press('Gider ekle');
  // The expense form must open with this project filled in, although it is completed.
  await screen.findByRole('button', { name: /^Proje: PRJ-0002 · / });
});

test('a new project stands in the list until it is deleted', async () => {
  await openAt('/cards/projects');
  await press('Yeni proje');
  await screen.findByDisplayValue('PRJ-0005');
  type('Proje adı', 'Fuar standı');
  await press('Kaydet');
  // The card is opened from the list, so this also proves that the list shows it right after the
  // save.
  await press(/· Fuar standı/);
  await press('Diğer işlemler');
  await press('Sil');
  await press('Sil');
  await screen.findByRole('button', { name: 'Yeni proje' });
  expect(screen.queryByText(/Fuar standı/)).toBeNull();
});

test('an asset takes the useful life of its class, is saved once, and leaves again', async () => {
  const service = await openAt('/cards/fixed-assets');
  await press('Yeni demirbaş');
  type('Adı', 'Sunucu');
  await press(/^Sınıf/);
  await press(/^Bilgisayar ve çevre birimleri/);
  type('Maliyet (KDV hariç, ₺)', '12.500,50');
  // The class sets a life of four years: 12,500.50 / 4 is 3,125.125, rounded up to 3,125.13. With
  // the default of five years it would be 2,500.10.
  await screen.findByText(/^\d{4}: ₺3\.125,13 · /);
  service.fail({ outcome: 'drop-response', on: /fixed-assets$/ });
  await press('Kaydet');
  await screen.findByText(/Hata: /);
  await press('Kaydet');
  await waitFor(() => expect(screen.queryByRole('heading', { name: 'Yeni demirbaş' })).toBeNull());
  // Two presses, one asset: the first save was stored although its answer was lost.
  expect(await fixedAssets.list({ search: 'sunucu' }).fetch()).toHaveLength(1);
  type('Ara', 'sunucu');
  await press(/· Sunucu/);
  await press('Diğer işlemler');
  await press('Sat / hurdaya ayır');
  // Typed for a sale, then the kind is switched to scrapping; the 500 must not be sent, and the
  // proceeds read ₺0,00.
  type('Satış bedeli (KDV hariç, ₺)', '500');
  await press(/^Çıkış türü/);
  await press('Hurdaya ayırma');
  await press('Kaydet');
  await screen.findByText(/Hurdaya ayrıldı\./);
  screen.getByLabelText(/^Çıkış: .* · ₺0,00$/);
  await press('Çıkışı geri al');
  await screen.findByRole('button', { name: 'Düzenle' });
});
