import { act, fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { finance, flushOutbox, getOutbox, inventory } from '@/data';
import { connect, enterApp, holdAnswers } from '@/data/testing';
import type { CreateTradeDocumentRequest } from '@/domain';

const press = async (name: string | RegExp) => {
  const [control] = await screen.findAllByRole('button', { name });
  await act(async () => fireEvent.press(control));
};

const type = (label: string | RegExp, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

const open = (query: string) => renderRouter('./src/app', { initialUrl: `/finance/trade/new?${query}` });

const chooseAccount = async (name: string) => {
  await press(/^Müşteri/);
  type('Cari ara', name);
  await press(new RegExp(`^${name}`));
};

const pick = async (name: string) => {
  await press('Ürün ekle / barkod');
  type('Ürün ara', name);
  await press(new RegExp(name));
};

const newest = async (kind: CreateTradeDocumentRequest['kind']) => {
  const [row] = (await finance.trade.list({ kind }, 1)).items;
  return finance.trade.detail(row?.id ?? '');
};

const accountId = async (name: string) => (await finance.accounts(name)).items[0]?.id ?? '';

test('a price in another currency asks for its rate, and stays as it was typed', async () => {
  await enterApp();
  open('kind=SALES_INVOICE');
  await chooseAccount('Ada Mimarlık');
  const release = holdAnswers(/effective-price/);
  await pick('Gazlı Amortisör');
  type('Birim fiyat', '12,5');
  await act(async () => release());
  await press(/taslağını kaydet$/);
  await screen.findByText('Geçerli bir kur giriniz.');

  type('Kur (1 USD = ? TRY)', '41,5');
  type('Miktar', '2');
  screen.getByLabelText('Genel toplam: ₺1.141,25');
  await press(/taslağını kaydet$/);
  await screen.findByText('Belge Detayı');
  expect(await newest('SALES_INVOICE')).toMatchObject({
    grandTotal: '1141.25',
    lines: [{ unitPrice: '12.5', priceCurrency: 'USD', priceRate: '41.5', quantity: '2' }],
  });
});
