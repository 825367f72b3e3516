/*
 * Takes sales documents through writing, delivery, posting and payment, also with a connection
 * that fails. Most tests have the service write a document for a new customer and then continue on
 * its page. The figures they check come from the service: debt, till and stock, the last two as
 * changes since the document was written. The amounts are chosen so that rounding, three VAT rates
 * and withholding each leave a trace in the totals.
 */
import type { Locator, Page } from '@playwright/test';
import type { CashAccountsSummary } from '@/data/api/finance/cash';
import type { TradeDocument } from '@/data/api/finance/trade';
import type { TradeDocumentKind } from '@/domain';
import { turkishDay } from '@/lib';
import type { Service } from '../service/service';
import { client } from '../service/testing';
import { expect, loseAnswer, openCompany, press, test, type } from './app';

type Product = { id: string; name: string; baseUnitId: string; stockOnHand: string };

/** Writes a document for a new customer, with ten chairs and more at three rates of VAT. */
async function write(service: Service, kind: TradeDocumentKind) {
  const ask = await client(service);
  // A new customer starts without debts, so the balance read later comes from this document alone.
  const { data: customer } = await ask<{ id: string }>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  const readChair = async () => {
    const { data } = await ask<[Product]>('GET', `products?search=${encodeURIComponent('Meşe Sandalye')}`);
    return data[0];
  };
  const chair = await readChair();
  // Net 333,30 + 299,97 + 50,05 = 683,32. VAT per line is 33,33, 59,99 (from 59,994) and 0,50
  // (from 0,5005), so the total is 777,14.
  const { data: document } = await ask<TradeDocument>('POST', 'trade-documents', {
    kind,
    currentAccountId: customer.id,
    documentDate: turkishDay(new Date()),
    lines: [
      {
        productId: chair.id,
        unitId: chair.baseUnitId,
        description: chair.name,
        quantity: '10',
        unitPrice: '33.33',
        taxRate: '10',
      },
      { description: 'Raf', quantity: '3', unitPrice: '99.99', taxRate: '20' },
      { description: 'Nakliye', quantity: '1', unitPrice: '50.05', taxRate: '1' },
    ],
  });

  const readTill = async () =>
    Number((await ask<CashAccountsSummary>('GET', 'cash-accounts')).data.accounts[0]?.balance);
  // Other tests may have used the till, so only the difference from here on is reported.
  const tillBefore = await readTill();
  /** What the customer owes, and what has come into the till and left the stock. */
  const figures = async () => ({
    owed: (await ask<{ balance: string }>('GET', `current-accounts/${customer.id}`)).data.balance,
    collected: ((await readTill()) - tillBefore).toFixed(2),
    delivered: Number(chair.stockOnHand) - Number((await readChair()).stockOnHand),
  });
  return { document, figures };
}

/** Presses a button of the open sheet; the screen below may have one of the same name. */
const confirm = (app: Page, button: string) =>
  app.getByRole('dialog').getByRole('button', { name: button, exact: true }).click();

async function chooseWithholding(app: Page) {
  await press(app, /^Diğer bilgiler/);
  await press(app, /^Tevkifat/);
  // Half of the VAT is withheld by the buyer and drops out of what is owed.
  await press(app, '5/10');
}

test('eight presses lead from home to a posted invoice for a known customer, each in sight', async ({
  app,
}) => {
  await openCompany(app);
  const pressInSight = async (name: string | RegExp, area: Page | Locator = app) => {
    const button = area.getByRole('button', { name, exact: true });
    // Checked before the click, because a click scrolls a button into view by itself and would
    // hide that it was out of sight.
    await expect(button).toBeInViewport();
    await button.click();
  };
  // Below what home tells a new user first.
  await press(app, 'Satış Faturası');
  await pressInSight(/^Müşteri/);
  await type(app, 'Cari ara', 'Çağdaş');
  await pressInSight(/^Çağdaş Dekorasyon/);
  await pressInSight(/^Ceviz Yemek Masası .* · /);
  await pressInSight(/^Meşe Sandalye · /);
  await pressInSight('Satış faturası taslağını kaydet');
  await pressInSight('Kesinleştir');
  await pressInSight('Kesinleştir', app.getByRole('dialog'));
  await expect(app.getByText('Kesinleşti', { exact: true })).toBeVisible();
  await expect(app.getByText('Satırlar (2)')).toBeVisible();
});

test('an order leaves in two waybills, is invoiced, and is paid in two parts', async ({ app, service }) => {
  const { document, figures } = await write(service, 'SALES_ORDER');
  await openCompany(app);
  await app.goto(`/finance/trade/${document.id}`);

  // Delivers the given quantities line by line and posts the waybill. Called without any, it keeps
  // the quantities the sheet offers, which is what is still open.
  const deliver = async (...quantities: string[]) => {
    await press(app, 'Satış irsaliyesi oluştur');
    for (const [index, quantity] of quantities.entries()) {
      await app.getByRole('textbox', { name: 'Aktarılacak' }).nth(index).fill(quantity);
    }
    await confirm(app, 'Satış irsaliyesi oluştur');
    await press(app, 'Kesinleştir');
    await confirm(app, 'Kesinleştir');
  };
  // Six chairs go first; the two empty fields keep the shelves and the transport for the second
  // waybill.
  await deliver('6', '', '');
  // Goes back from the waybill to the order, where the second delivery has to start.
  await press(app, /^Kaynak/);
  await expect(app.getByText('Aktarılan 6 · kalan 4')).toBeVisible();
  await deliver();

  // Pressed on the second waybill, so the invoice covers 4 chairs, the shelves and the transport:
  // net 483,34 and VAT 73,82. Half of that VAT is withheld, which leaves 520,25.
  await press(app, 'Satış faturası oluştur');
  await confirm(app, 'Satış faturası oluştur');
  await press(app, 'Düzenle');
  await chooseWithholding(app);
  await press(app, 'Satış faturası taslağını kaydet');
  await press(app, 'Kesinleştir');
  // Turns on taking money together with posting; the amount field below belongs to it.
  await app.getByRole('switch').click();
  await type(app, 'Tutar', '200,05');
  await confirm(app, 'Kesinleştir');
  await expect(app.getByLabel('Kalan: ₺320,20')).toBeVisible();
  // 520,25 − 200,05 = 320,20. All ten chairs left with the waybills, so the invoice must not take
  // any from stock again.
  expect(await figures()).toEqual({ owed: '320.20', collected: '200.05', delivered: 10 });

  await press(app, 'Tahsilat al');
  await press(app, /^Paranın girdiği hesap/);
  await press(app, /^Merkez Kasa/);
  // No amount is typed: the form has to offer the whole rest, and 200,05 + 320,20 = 520,25 ends up
  // in the till.
  await press(app, 'Tahsilat kaydet');
  await expect(app.getByLabel('Kalan: ₺0,00')).toBeVisible();
  expect(await figures()).toEqual({ owed: '0.00', collected: '520.25', delivered: 10 });
});

test('the next start posts no invoice that a colleague has changed since', async ({ app, service }) => {
  const { document } = await write(service, 'SALES_INVOICE');
  await openCompany(app);
  await app.goto(`/finance/trade/${document.id}`);
  await press(app, 'Kesinleştir');
  // The app ends over a request that never arrives.
  await app.route('**/post', () => {});
  // Leaving before the request is made would test nothing, so it is awaited along with the press.
  await Promise.all([app.waitForRequest('**/post'), confirm(app, 'Kesinleştir')]);
  await app.goto('about:blank');
  // Without this, the next start could not reach the service with a posting either.
  await app.unroute('**/post');

  const ask = await client(service);
  const path = `trade-documents/${document.id}`;
  const { currentAccountId, documentDate } = document;
  const lines = [{ description: 'Raf', quantity: '1', unitPrice: '20', taxRate: '20' }];
  // Replaces the three lines with one, which makes the total 20 + 20% = 24,00 and the document
  // newer than what the user wanted to post.
  await ask('PUT', path, { currentAccountId, documentDate, lines });
  await app.goto('/');
  await expect(app.getByText(/^Kesinleştirme · Satış faturası .* bu arada değişti/)).toBeVisible();
  // The invoice keeps the colleague's total and stays a draft, so the remembered posting was
  // dropped, not carried out.
  expect((await ask<TradeDocument>('GET', path)).data).toMatchObject({
    status: 'DRAFT',
    grandTotal: '24.00',
  });
});

test('an invoice written without a connection arrives once', async ({ app, context, service }) => {
  const { document } = await write(service, 'SALES_INVOICE');
  await openCompany(app);
  await app.goto(`/finance/trade/${document.id}`);
  // Copied while still connected; only the change and the saving happen offline.
  await press(app, 'Kopyala');
  await expect(app.getByText(/kopyalandı/)).toBeVisible();
  await context.setOffline(true);
  await chooseWithholding(app);
  await press(app, 'Satış faturası taslağını kaydet');
  await expect(app.getByText('Kaydedildi — gönderilmeyi bekliyor')).toBeVisible();

  // The service writes the invoice, but its answer gets lost, and the app is started anew.
  await loseAnswer(app, 'trade-documents');
  // Coming back online makes the app send what waits. The failed request shows that this attempt
  // is over before the app is started anew.
  await Promise.all([app.waitForEvent('requestfailed'), context.setOffline(false)]);
  // The new start sends it again. The address must end in the name, so a list request with a query
  // does not satisfy the wait.
  await Promise.all([app.waitForResponse(/trade-documents$/), app.goto('/finance/trade')]);
  await type(app, 'Belge ara', 'Kuzey Yapı');
  // The original and one copy; a repeat written twice would make three.
  await expect(app.getByText('2 kayıt', { exact: true })).toBeVisible();
  // Only the copy has withholding: 777,14 less half of the 93,82 VAT, 46,91, is 730,23.
  await expect(app.getByText(/₺730,23/)).toBeVisible();
});
