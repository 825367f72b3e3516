/*
 * Renders the account fields and the till warning while a spy on `apiClient.get` supplies the
 * data. Fake timers let a test decide when a typing pause is over. The query cache is emptied
 * before each test, so that one test's accounts don't answer the next one's query.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { apiClient, clearQueryCache } from '@/data';
import { CashAccountField, ShortTill } from './cash-account-field';
import { CurrentAccountField } from './current-account-field';

jest.mock('@/shell/screens/can-open', () => ({ useCanOpen: () => () => false }));

beforeEach(() => {
  jest.useFakeTimers();
  clearQueryCache();
});

/**
 * `as const` keeps values such as 'CUSTOMER' as literal types instead of widening them to string.
 */
const account = {
  id: 'a1',
  code: 'M-1',
  name: 'Kaya Ltd.',
  type: 'CUSTOMER',
  status: 'ACTIVE',
  balance: '12.5',
  currency: 'EUR',
  riskStatus: 'NORMAL',
} as const;

test('a current account is searched once typing rests, and chosen', async () => {
  const get = jest.spyOn(apiClient, 'get').mockResolvedValue({
    items: [account],
    meta: { page: 1, pageSize: 50, total: 1, totalPages: 1 },
  });
  const onChange = jest.fn();
  render(<CurrentAccountField label="Müşteri" value={null} onChange={onChange} />);
  expect(get).not.toHaveBeenCalled();

  fireEvent.press(screen.getByLabelText('Müşteri: seçilmedi'));
  // Each text rests for 200 ms before the next one, and the last for 300 ms in all. No search for
  // 'k' or 'ka' may go out, so the delay must be longer than 200 ms and at most 300 ms.
  for (const text of ['k', 'ka', 'kay ']) {
    fireEvent.changeText(screen.getByLabelText('Cari ara'), text);
    await act(() => jest.advanceTimersByTimeAsync(200));
  }
  await act(() => jest.advanceTimersByTimeAsync(100));
  // The undefined one is the unfiltered list, read when the picker opens; 'kay ' is sent without
  // its trailing blank.
  expect(get.mock.calls.map(([, options]) => options?.query?.search)).toEqual([undefined, 'kay']);

  fireEvent.press(screen.getByLabelText('Kaya Ltd., M-1 · €12,50'));
  expect(onChange).toHaveBeenCalledWith({ id: 'a1', name: 'Kaya Ltd.', currency: 'EUR' });
  expect(screen.queryByLabelText('Cari ara')).toBeNull();
});

const cashAccount = { kind: 'CASH', currency: 'TRY', balance: '10', isActive: true, bankName: null } as const;

test('a cash account is one of the active ones that the screen allows', async () => {
  const accounts = [
    { ...cashAccount, id: '1', name: 'Merkez' },
    { ...cashAccount, id: '2', name: 'Eski', isActive: false },
    { ...cashAccount, id: '3', name: 'Ziraat', kind: 'BANK' as const },
    { ...cashAccount, id: '4', name: 'Dolar', currency: 'USD' },
  ];
  jest.spyOn(apiClient, 'get').mockResolvedValue({ accounts, totals: [] });
  const onChange = jest.fn();
  // The value names account 2, which is inactive and so not among the options. That is why the
  // field is found by its placeholder below.
  render(
    <CashAccountField
      label="Hesap"
      value="2"
      filter={({ currency }) => currency === 'TRY'}
      onChange={onChange}
    />,
  );
  // Advancing by nothing still lets the mocked answer's promise settle, so the options are there
  // before the press.
  await act(() => jest.advanceTimersByTimeAsync(0));

  fireEvent.press(screen.getByLabelText('Hesap: Hesap seçin'));
  expect(screen.getByText('Merkez (Kasa)')).toBeOnTheScreen();
  expect(screen.queryByText(/Eski|Dolar/)).toBeNull();
  fireEvent.press(screen.getByText('Ziraat (Banka)'));
  expect(onChange).toHaveBeenCalledWith('3', accounts[2]);
});

test('cash accounts that did not load leave a reason, and can be read again', async () => {
  // Only the first read fails. The answer set further down serves the retry.
  const get = jest.spyOn(apiClient, 'get').mockRejectedValueOnce(new Error('down'));
  render(<CashAccountField label="Hesap" value={null} onChange={() => {}} />);
  await screen.findByText(/Veriler yüklenemedi\./);
  get.mockResolvedValue({ accounts: [], totals: [] });
  fireEvent.press(screen.getByLabelText('Tekrar dene'));
  await screen.findByLabelText('Hesap: Hesap seçin');
});

test('a till warns before it is short, and a bank does not', async () => {
  const accounts = [
    { ...cashAccount, id: '1', name: 'Merkez' },
    { ...cashAccount, id: '2', name: 'Ziraat', kind: 'BANK' as const },
  ];
  jest.spyOn(apiClient, 'get').mockResolvedValue({ accounts, totals: [] });
  // The till holds 10. Taking 10 empties it without a warning, as the balance must be below the
  // amount; taking 12.5 leaves it 2.5 short. Account 2 lacks as much but is a bank.
  render(
    <>
      <ShortTill accountId="1" taken="10" />
      <ShortTill accountId="1" taken="12.5" />
      <ShortTill accountId="2" taken="12.5" />
    </>,
  );
  await screen.findByText('Uyarı: Merkez bakiyesi ₺10,00. Bu tutarla ₺2,50 eksiye düşer.');
  expect(screen.getAllByText(/eksiye düşer/)).toHaveLength(1);
});
