import { act, fireEvent } from '@testing-library/react-native';
import { renderRouter, screen, within } from 'expo-router/testing-library';
import { finance } from '@/data';
import { enterApp, holdAnswers } from '@/data/testing';
import { eDocumentApi } from './e-document-api';

const press = async (name: string | RegExp) => {
  const control = await screen.findByRole('button', { name });
  await act(async () => fireEvent.press(control));
};

/** Opens the newest invoice that was posted; it has no e-document yet. */
async function openInvoice() {
  const { items } = await finance.trade.list({ kind: 'SALES_INVOICE', status: 'POSTED' }, 1);
  const id = items[0]?.id ?? '';
  renderRouter('./src/app', { initialUrl: `/finance/trade/${id}` });
  await screen.findByText('e-Belge');
  return { read: async () => (await eDocumentApi.list({ tradeDocumentId: id }, 1)).items };
}

test('an e-document is offered only once it is known that there is none, and made only once', async () => {
  const { service } = await enterApp();
  service.fail({ outcome: 500, on: /^GET e-documents/ });
  const { read } = await openInvoice();
  await screen.findByText('Tekrar dene');
  expect(screen.queryByText('e-Belge oluştur')).toBeNull();
  await press('Tekrar dene');

  await press('e-Belge oluştur');
  await press('Belge türü: e-Arşiv Fatura');
  await press('e-Serbest Meslek Makbuzu');
  fireEvent.changeText(screen.getByLabelText('Gelir vergisi stopajı %'), '12,5');
  const release = holdAnswers(/^GET .*e-documents/);
  await press('Oluştur');
  expect(screen.queryByRole('button', { name: 'e-Belge oluştur' })).toBeNull();
  release();
  await screen.findByText(/^SMM/);
  expect(screen.queryByText('e-Belge oluştur')).toBeNull();
  expect(await read()).toMatchObject([{ type: 'ESMM' }]);
});
