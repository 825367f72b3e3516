/*
 * Plays the task screens and the approval of payments and invoices through the app's routes, after
 * a table of cases for dueText. Screen tests sign in first, then render, then press and type as a
 * user would; direct API calls prepare data, act as a colleague or read the outcome. Refused, lost
 * and held answers are arranged through service.fail and pauseResponses, which have to be set
 * before the press that sends the request.
 */
import { act, waitFor, within } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, invalidateQueries } from '@/data';
import { finance } from '@/data/api/finance';
import { pauseResponses, restrict, startSignedIn } from '@/data/testing';
import { isoWeekday, turkishDay } from '@/lib';
import { press, type } from '@/ui/testing';
import { approvalsApi } from '../approvals/approvals-api';
import { dueText } from './due-text';
import { tasksApi } from './tasks-api';

/**
 * Signs in before rendering, so that the first screen already loads for that user. The service is
 * handed back for tests that make requests fail or look at those sent.
 */
async function openAt(initialUrl: string, email?: string) {
  const { service } = await startSignedIn({ email });
  renderRouter('./src/app', { initialUrl });
  return service;
}

// The rows sit on the edges of each case: 2 days is the last that warns and 3 the first that does
// not. The last three give no badge, for want of a due date or because the task is closed, even
// when it is a day late.
test.each([
  ['TODO', -1, { text: '1 gün gecikti', tone: 'error' }],
  ['IN_PROGRESS', 0, { text: 'Bugün', tone: 'warning' }],
  ['TODO', 2, { text: '2 gün kaldı', tone: 'warning' }],
  ['TODO', 3, { text: '3 gün kaldı', tone: 'neutral' }],
  ['TODO', undefined, null],
  ['DONE', -1, null],
  ['CANCELLED', -1, null],
] as const)('a task that is %s and due in %s days says so', (status, daysToDue, badge) => {
  expect(dueText({ status, daysToDue })).toEqual(badge);
});

test('whoever may not give tasks away opens one for themselves, works on it and finds it in the list', async () => {
  const service = await openAt('/tasks', 'depo@ornek.test');
  await screen.findByText('Güneş Koleji için numune dolabı hazırla');
  expect(screen.queryByRole('tab', { name: 'Ekip' })).toBeNull();
  await press('Yeni görev');
  await screen.findByText(/Görev size atanır\./);
  // Three characters with the blanks but one without, and it is refused as shorter than two, so
  // the title is measured after trimming.
  type('Başlık', ' K ');
  await press('Görev oluştur');
  await screen.findByText('Başlık en az 2 karakter olmalıdır.');
  type('Başlık', 'Rampayı tuzla');
  await press('Görev oluştur');
  await screen.findByLabelText('Atanan: Murat Aydın');
  // This user may give tasks to nobody else, so the form must not even ask for the people to
  // choose from.
  expect(service.requests.filter(({ path }) => path.includes('assignees'))).toEqual([]);

  // The first comment is refused. The second press follows without new typing, so the text must
  // have survived the failure.
  service.fail({ outcome: 409, on: /comments$/ });
  type('Yorum', ' Tuz bitti ');
  await press('Gönder');
  await screen.findByText(/Hizmet şu anda yanıt veremiyor\./);
  await press('Gönder');
  await screen.findByText('Yorumlar (1)');
  screen.getByText('Tuz bitti');
  await press('Başla');
  await screen.findByLabelText('Durum: Devam ediyor');
  await press('Tamamla');
  await screen.findByRole('button', { name: 'Yeniden aç' });
  expect(screen.queryByRole('button', { name: 'Başla' })).toBeNull();
});

test('a task that somebody else has opened is moved by whoever has to do it, and by nobody who may only look', async () => {
  await openAt('/tasks', 'depo@ornek.test');
  await press(/^Güneş Koleji için numune dolabı/);
  await screen.findByRole('button', { name: 'Başla' });

  // Leaves the user with nothing but the two viewing permissions until giveBack is called at the
  // end of the test.
  const giveBack = restrict(['task.view', 'task.viewAll']);
  const { items } = await tasksApi.list({ scope: 'all' }).fetchPage(1);
  const ofOwner = items.find(({ title }) => title.startsWith('Kira artışı'));
  // The navigation comes from the test and not from a press, so act is needed to let React finish
  // the updates it causes.
  act(() => router.push(`/tasks/${ofOwner?.id}`));
  await screen.findByLabelText('Atanan: Elif Çınar');
  expect(screen.queryByRole('button', { name: 'Başla' })).toBeNull();
  giveBack();
});

test('the figures lead to the tasks that they count, whoever’s are listed', async () => {
  await openAt('/tasks');
  // Starts from the team's tasks on purpose: the figure counts the user's own, so pressing it has
  // to switch the tab back as well as set the filter. One late task must then be listed, as the
  // figure said.
  await press('Ekip', 'tab');
  await press('Gecikmiş: 1');
  await screen.findByRole('tab', { name: 'Bana atanan', selected: true });
  screen.getByText('✓ Gecikmiş');
  expect(screen.getAllByText(/gün gecikti$/)).toHaveLength(1);
});

describe('the board', () => {
  // Looks the column up again at each call, since cards move between columns while a test runs.
  const column = (name: string) => within(screen.getByLabelText(name));
  const [samples, chairs] = ['Güneş Koleji için numune dolabı hazırla', /^Depodaki kırık ceviz/] as const;

  test('takes back a refused move alone', async () => {
    const service = await openAt('/tasks/board');
    await screen.findByText(samples);
    // Holds back the answers so that two moves are under way together. The order matters: the move
    // of the chairs is already sent when the failure is set, so the refusal falls on the samples.
    const release = pauseResponses(/move$/);
    await press(/^Depodaki .*: sonraki duruma taşı$/);
    service.fail({ outcome: 409, on: /move$/ });
    await press(`${samples}: sonraki duruma taşı`);
    // No answer has come yet, so the board shows the move ahead of the service. After the refusal
    // this card returns to its old column while the other stays where it was moved.
    column('Devam ediyor').getByText(samples);
    release();
    await screen.findByText(/Hizmet şu anda yanıt veremiyor\./);
    column('Yapılacak').getByText(samples);
    column('Tamamlandı').getByText(chairs);

    // What a colleague does with a card after that counts again.
    const { items } = await tasksApi.all({ scope: 'all' }).fetch();
    // The board has itself moved this card to done. It must give way to the service's newer status
    // and not hold on to its own move.
    await tasksApi.move(items.find(({ title }) => chairs.test(title))?.id ?? '', 'TODO');
    await act(async () => invalidateQueries('tasks:'));
    await waitFor(() => column('Yapılacak').getByText(chairs));
  });

  test('shows a new task beside hundreds that are finished, and says how many it leaves out', async () => {
    await startSignedIn();
    const open = async (title: string) => tasksApi.create({ title });
    // 205 finished tasks are more than the 200 that tasksApi.all takes in one page, so the open
    // task is sure to be shown only through its second request, for open tasks.
    for (let count = 0; count < 205; count += 1) {
      await tasksApi.move((await open(`Eski iş ${count}`)).id, 'DONE');
    }
    await open('Yeni rampa');
    renderRouter('./src/app', { initialUrl: '/tasks/board' });
    await screen.findByText('Yeni rampa');
    column('Tamamlandı').getByText('Eski iş 7');
    const cards = screen.getAllByLabelText(/sonraki duruma taşı$/);
    // A Set of labels counts a card once even if the query finds it twice. That works because the
    // numbered titles make the labels differ.
    const shown = new Set(cards.map(({ props }) => props['aria-label'] ?? props.accessibilityLabel)).size;
    // The total is taken for the same scope, so total minus shown is the number the notice must
    // give.
    const { meta } = await tasksApi.list({ scope: 'all' }).fetchPage(1);
    screen.getByText(new RegExp(`^Sığmayan ${meta.total - shown} görev gösterilmiyor`));
  });

  test('shows no cards of the team when the own ones fail to load', async () => {
    const service = await openAt('/tasks/board');
    await screen.findByText(samples);
    // Only the user's own list fails, and nine times over, so that repeated attempts fail too. The
    // team's cards, loaded before, must not stay under the tab for own tasks.
    service.fail({ outcome: 500, on: /scope=mine/, times: 9 });
    await press('Bana atanan');
    await screen.findByRole('button', { name: 'Tekrar dene' });
    expect(screen.queryByText(samples)).toBeNull();
  });
});

test('the calendar goes back over the end of a year, and has each task on its day', async () => {
  const service = await openAt('/tasks/calendar');
  const today = new Date();
  const lastYear = today.getFullYear() - 1;
  await tasksApi.create({ title: 'Kazan bakımı', dueDate: `${lastYear}-12-07` });
  // getMonth counts from 0, so the loop presses once more than its value. In March that is 2, and
  // three presses lead over February and January to December of last year.
  for (let month = 0; month <= today.getMonth(); month++) await press('Önceki ay');
  await screen.findByText(/^1 Aralık/);
  const range = `dueFrom=${lastYear}-12-01&dueTo=${lastYear}-12-31`;
  // The last request must cover the whole month on show, from its first day to its last.
  await waitFor(() => expect(service.requests.at(-1)?.path).toContain(range));
  await press('7, 1 görev');
  await screen.findByText(/^7 Aralık/);
  screen.getByText('Kazan bakımı');
  // The seven headings come first among the children and fill one row, so they do not change the
  // remainder by 7. For 2025-12-07, a Sunday in a month that begins on a Monday, the index is 7 +
  // 6 = 13, and 13 % 7 is 6, the same as isoWeekday 7 less 1.
  const cells = screen.getByLabelText(/ görev takvimi$/).children;
  const place = cells.findIndex((cell: typeof screen.root) => within(cell).queryByText('7'));
  expect(place % 7).toBe(isoWeekday(`${lastYear}-12-07`) - 1);
});

describe('a payment over the limit', () => {
  async function payOverLimit() {
    const { service } = await startSignedIn();
    // Empties the inbox first, so that the payment made below is the one request waiting there and
    // its buttons can be found by label alone.
    for (const { id } of await approvalsApi.list('inbox').fetch())
      await approvalsApi.decide(id, 'reject', {});
    const { accounts: tills } = await finance.cash.summary().fetch();
    const suppliers = await apiClient.get<{ items: { id: string }[] }>('current-accounts', {
      query: { search: 'Toros Orman', page: 1 },
    });
    const till = tills.find(({ kind, currency }) => kind === 'BANK' && currency === 'TRY');
    const payment = {
      type: 'PAYMENT',
      cashAccountId: till?.id ?? '',
      currentAccountId: suppliers.items[0]?.id ?? '',
      amount: '300000',
      transactionDate: turkishDay(new Date()),
    } as const;
    // The rejection is the expected outcome: the payment is not made but becomes a request, which
    // the approvals screen then shows.
    await expect(finance.cash.counterparty(payment)).rejects.toThrow(/onay gerektiriyor/);
    renderRouter('./src/app', { initialUrl: '/approvals' });
    await screen.findByText('₺300.000,00');
    // Compares the balance read before the payment with the present one, so it gives 0 while
    // nothing has left the till and 300000 once it is paid.
    const paid = async () => {
      const { accounts } = await finance.cash.summary().fetch();
      return Number(till?.balance) - Number(accounts.find(({ id }) => id === till?.id)?.balance);
    };
    return { service, paid };
  }

  test('waits for its approver and is then paid once', async () => {
    const { paid } = await payOverLimit();
    expect(await paid()).toBe(0);
    // The note is typed with blanks around it and must come back between its quotation marks
    // without them.
    type('Not (isteğe bağlı)', ' Uygundur ');
    await press('Onayla');
    await screen.findByText(/^Başarılı: Onaylandı ve işlendi · /);
    await waitFor(() => expect(screen.queryByText('₺300.000,00')).toBeNull());
    // The balances are turned into floating-point numbers, so their difference is compared to two
    // decimals and not exactly.
    expect(await paid()).toBeCloseTo(300_000, 2);
    await press('Taleplerim', 'tab');
    await screen.findByText(/“Uygundur”/);
    screen.getByLabelText('Durum: Onaylandı ve işlendi');
  });

  test('is refused with a word on it, and not paid', async () => {
    const { paid } = await payOverLimit();
    type('Not (isteğe bağlı)', 'Önce mal gelsin');
    await press('Reddet');
    await screen.findByText(/^Başarılı: Reddedildi · /);
    await press('Taleplerim', 'tab');
    await screen.findByText(/“Önce mal gelsin”/);
    expect(await paid()).toBe(0);
  });

  test('was decided by somebody else meanwhile', async () => {
    await payOverLimit();
    const [request] = await approvalsApi.list('inbox').fetch();
    // Decides the request through the API while the screen is already open. The press that follows
    // comes too late: the entry must go, with a message that the record has changed.
    await approvalsApi.decide(request?.id ?? '', 'reject', {});
    await press('Onayla');
    await waitFor(() => expect(screen.queryByText('₺300.000,00')).toBeNull());
    await screen.findByText(/Bu kayıt bu arada değişti/);
  });

  test('leaves the inbox after a lost answer, and the screen finds out what came of it', async () => {
    const { service } = await payOverLimit();
    // The approval's own answer never arrives, yet the success message must still appear, so the
    // screen has to learn the outcome in another way than from that answer.
    service.fail({ outcome: 'drop-response', on: /approve$/ });
    await press('Onayla');
    await waitFor(() => expect(screen.queryByText('₺300.000,00')).toBeNull());
    await screen.findByText(/^Başarılı: Onaylandı ve işlendi · /);
  });

  test('says so when it was approved and could not be made', async () => {
    const { paid } = await payOverLimit();
    const today = turkishDay(new Date());
    const periods =
      await apiClient.get<{ id: string; startDate: string; endDate: string }[]>('fiscal-periods');
    // ISO dates sort as text, so plain comparison finds the period that holds today. Closing it
    // lets the approval go through but not the posting: the screen must tell the two apart, and
    // the till must stay untouched.
    const period = periods.find(({ startDate, endDate }) => startDate <= today && today <= endDate);
    await apiClient.patch(`fiscal-periods/${period?.id}/close`, {});
    await press('Onayla');
    await screen.findByText(/Onaylandı, işlenemedi · .*kapalı/);
    await waitFor(() => expect(screen.queryByText('₺300.000,00')).toBeNull());
    expect(await paid()).toBe(0);
  });
});

test('an invoice that has to be approved stands among the own requests at once', async () => {
  const { user } = await startSignedIn();
  // A minimum of 0 puts sales invoices under approval whatever their amount.
  const rule = { subject: 'SALES_INVOICE_POST', minAmount: 0, approverIds: [user.id] };
  await apiClient.put('approvals/rules', rule);
  const drafts = await finance.trade.list({ kind: 'SALES_INVOICE', status: 'DRAFT' }).fetchPage(1);
  const [draft] = drafts.items;
  renderRouter('./src/app', { initialUrl: '/approvals' });
  // Opens the list of own requests before the invoice is posted, and the next line waits until it
  // is filled. After going back, the new request must appear there without the tab being chosen
  // again.
  await press('Taleplerim', 'tab');
  await screen.findByText('Konya Hızlı Nakliyat ödemesi');
  act(() => router.push(`/finance/trade/${draft?.id}`));
  await press('Kesinleştir');
  await screen.findByText('Satış faturası kesinleştirilsin mi?');
  // The same label is pressed twice: first on the invoice, then in the question that it opens.
  await press('Kesinleştir');
  await screen.findByText(/onay gerektiriyor/);
  act(() => router.back());
  await screen.findByText(new RegExp(`${draft?.documentNumber}`));
});
