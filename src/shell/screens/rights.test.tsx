/*
 * Checks, action by action, that a button goes away when its right is withdrawn while the app is
 * open. Each row signs in, walks to a screen and finds the action there. Then all rights but one
 * are granted, the clock jumps ahead and the connection drops and returns, after which the action
 * must be gone.
 */
import { act, waitFor } from '@testing-library/react-native';
import { Permission } from '@/data';
import { grant, setConnected, startSignedIn } from '@/data/testing';
import { named, type Way, walk } from '@/ui/walk';

/**
 * The way starts with an address and may go on with names found on the screens, as in
 * '/cards/loans', 'KRD0003', 'Diğer işlemler'.
 */
type Row = [lacking: string, way: Way, action: string];

// A right can have several rows, because each row covers one action on one screen.
test.each<Row>([
  [Permission.CASH_TRANSACT, ['/finance/cash'], 'Virman'],
  [Permission.CASH_TRANSACT, ['/finance/cash', 'Merkez Kasa'], 'Ödeme / Gider'],
  [Permission.CASH_TRANSACT, ['/finance/payment-links'], 'Ödeme linki oluştur'],
  [Permission.CASH_TRANSACT, ['/finance/payment-subscriptions'], 'Yeni düzenli tahsilat'],
  [Permission.CASH_TRANSACT, ['/finance/income-expense'], 'Gider ekle'],
  [Permission.CASH_TRANSACT, ['/current-accounts/payment-plans'], 'Yeni plan'],
  [Permission.CASH_MANAGE, ['/finance/budgets'], 'Yeni bütçe'],
  [Permission.CASH_MANAGE, ['/cards/loans'], 'Yeni kredi'],
  [Permission.CASH_TRANSACT, ['/cards/loans', 'KRD0002'], 'Erken kapat'],
  [Permission.CASH_MANAGE, ['/cards/loans', 'KRD0003', 'Diğer işlemler'], 'İptal et'],
  [Permission.SALES_MANAGE, ['/finance/shipments'], 'Yeni gönderi'],
  [Permission.ACCOUNTING_MANAGE, ['/accounting/entries'], 'Yeni fiş'],
  [Permission.ACCOUNTING_MANAGE, ['/accounting/accounts'], 'Alt hesap aç'],
  [Permission.STOCK_TRANSFER, ['/inventory/transfers'], 'Yeni transfer'],
  [Permission.STOCK_RESERVE, ['/inventory/reservations'], 'Rezervasyon oluştur'],
  [Permission.STOCK_REVERSE, ['/inventory/movements', 'STK000084'], 'Ters kayıt'],
  [Permission.PRODUCT_CREATE, ['/inventory/products'], '+ Yeni'],
  [Permission.PRODUCT_UPDATE, ['/inventory/products', 'Berjer Göreme'], 'Düzenle'],
  [Permission.PRODUCT_EXPORT, ['/inventory/reports/low-stock'], 'Paylaş'],
  [Permission.PURCHASE_VIEW, ['/inventory/reports/low-stock'], 'Eksikler için sipariş oluştur'],
  [Permission.WAREHOUSE_MANAGE, ['/inventory/warehouses'], 'Yeni depo'],
  [Permission.VEHICLE_MANAGE, ['/inventory/vehicles'], 'Yeni araç'],
  [
    Permission.VEHICLE_STOCK_APPROVE,
    ['/inventory/vehicle-stock-control', 'Devam ediyor', 'Gönder'],
    'Reddet',
  ],
  [Permission.PRODUCTION_MANAGE, ['/production'], 'Yeni iş emri'],
  [Permission.PRODUCTION_MANAGE, ['/production/boms'], 'Yeni reçete'],
  [Permission.QUALITY_MANAGE, ['/quality/plans'], 'Yeni plan'],
  [Permission.CURRENT_ACCOUNT_CREATE, ['/current-accounts'], '+ Yeni'],
  [Permission.CURRENT_ACCOUNT_UPDATE, ['/current-accounts', 'Ada Mimarlık'], 'Düzenle'],
  [Permission.CASH_TRANSACT, ['/current-accounts', 'Ada Mimarlık'], 'Tahsilat al'],
  [Permission.CRM_MANAGE, ['/crm'], 'Yeni fırsat'],
  [Permission.PERSONNEL_MANAGE, ['/personnel'], 'Yeni çalışan'],
  [Permission.PERSONNEL_MANAGE, ['/hr/payroll'], 'Bordroyu hesapla'],
  [Permission.SERVICE_MANAGE, ['/service'], 'Yeni servis kaydı'],
  [Permission.SALES_MANAGE, ['/service', 'SRV000005'], 'Faturaya dönüştür'],
  [Permission.BRANCH_CREATE, ['/settings/branches'], 'Yeni şube'],
])('without %s %j offers no "%s"', async (lacking, way, action) => {
  await startSignedIn();
  await walk(way);
  // The action must be seen first; otherwise a misspelt name or a wrong way would pass below as
  // "not offered".
  await waitFor(() => expect(named(action)).toBeDefined());

  // The app asks again for the rights once it comes back after a while.
  grant(Object.values(Permission).filter((right) => right !== lacking));
  // A spy calls the real function until it is given a value, so the argument is still the true
  // time. From here on the clock stands still, ten minutes (600,000 ms) ahead.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 600_000);
  // Comes after the grant and the jump in time, so that what is read on reconnecting is already
  // the reduced set of rights.
  await act(async () => {
    setConnected(false);
    setConnected(true);
  });
  // To print what is still there would take minutes.
  await waitFor(() => expect(named(action) === undefined).toBe(true));
  // Puts the real clock back, so that the next row doesn't start at the frozen time.
  jest.restoreAllMocks();
});
