/*
 * Drives the settings screens for roles, access control, approvals, API keys and the audit log
 * through the real routes, against a service that the test helpers provide. Most tests sign in,
 * open a route, act as a user would, and then ask the API objects what was really stored, since
 * the screen alone could show a change that never arrived. Held or failing answers create the
 * awkward moments: overlapping changes, a lost reply, a page that cannot be read.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { invalidateQueries } from '@/data';
import { grant, pauseResponses, signIn, startSignedIn } from '@/data/testing';
import { actionsOf, press, type } from '@/ui/testing';
import { accessControl, apiKeys, approvalRules, roles } from './access-api';

/**
 * Signing in comes before rendering, so the route opens with a session. The returned service lets
 * a test make requests fail.
 */
async function openAt(initialUrl: string) {
  const { service } = await startSignedIn();
  renderRouter('./src/app', { initialUrl });
  return service;
}

const toggle = (name: string) => screen.getByRole('switch', { name });

test('rights of a role that are switched one right after the other all stay, also after leaving', async () => {
  await openAt('/settings/roles');
  await press(/^Mağaza Sorumlusu/);
  await screen.findByText('Kasa ve bankaları görür');
  type('Yetki ara', 'BANKALARI');
  // From here the answers to PATCH are held back, so the later switches are pressed while the
  // first change is still under way.
  const answer = pauseResponses(/^PATCH/);
  await press('cash.view', 'switch');
  type('Yetki ara', 'CASH.');
  await press('cash.transact', 'switch');

  // Leaving the screen must not drop the changes that still wait for their turn.
  act(() => router.replace('/settings/users'));
  act(() => router.replace('/settings/roles'));
  await press(/^Mağaza Sorumlusu/);
  type('Yetki ara', 'task.view');
  await press('task.view', 'switch');
  await act(async () => answer());
  await screen.findByText('10 yetki');
  const [shop] = await roles.list().fetch();
  // `allow` appends a granted key, so the order shows that both cash rights were added in turn.
  // The third press took `task.view` away; had it granted the right, that key would stand last.
  expect(shop?.permissionKeys.slice(-3)).toEqual(['retail.sell', 'cash.view', 'cash.transact']);

  await press(/^Görüntüleyici/);
  expect(toggle('task.view')).toBeDisabled();
});

test('addresses are read however they are separated, and none is sent while one is wrong', async () => {
  await openAt('/settings/access-control');
  const field = 'İzinli IP / CIDR (satır başına bir)';
  await screen.findByLabelText(field);
  // Semicolon, line break, comma and space all separate entries. Two of the three are wrong: an
  // IPv4 prefix ends at 32, and a word is no address. Only these two are named in the message.
  type(field, ' 85.105.10.0/24;\n10.0.0.0/33, ofis ');
  screen.getByText('Geçersiz: 10.0.0.0/33, ofis');
  expect(screen.getByRole('button', { name: 'Kaydet' })).toBeDisabled();
  type(field, '85.105.10.0/24, 2001:db8::1');
  await press('Şu anki IP’yi ekle');
  // The offer disappears once the current address is in the field, so it cannot be added twice.
  expect(screen.queryByRole('button', { name: 'Şu anki IP’yi ekle' })).toBeNull();

  // A look at another app reads the policy again.
  await act(async () => invalidateQueries('access:policy:'));
  await press('Kaydet');
  await screen.findByText(/Kaydedildi\./);
  const { allowedIps } = await accessControl.policy().fetch();
  expect(allowedIps).toEqual(['85.105.10.0/24', '2001:db8::1', '203.0.113.24']);
  // What was typed with a comma comes back with one address on each line.
  await screen.findByDisplayValue(allowedIps.join('\n'));

  const device = 'Can Özdemir · Samsung Galaxy A54';
  await press(`${device} onayla`);
  await waitFor(() => expect(actionsOf(device)).toEqual(['erişimi kaldır']));
  await press(`${device} erişimi kaldır`);
  // Taking the access away leaves the device in the list, where it can be approved again.
  await waitFor(() => expect(actionsOf(device)).toEqual(['onayla']));
});

test('a colleague learns that the device waits for its approval', async () => {
  const { selectCompany } = await startSignedIn();
  // The rule is switched on before the colleague signs in, so that the colleague's device meets it
  // as a new one.
  await accessControl.save({ ipRestrictionEnabled: false, allowedIps: [], deviceApprovalEnabled: true });
  await signIn('muhasebe@ornek.test');
  await selectCompany(0);
  renderRouter('./src/app', { initialUrl: '/current-accounts' });
  await screen.findByText(/Bu cihaz henüz onaylanmadı/);

  // The first account signs in again to read the devices, among which the colleague's now waits.
  await signIn('sahip@ornek.test');
  expect(await accessControl.devices().fetch()).toContainEqual(
    expect.objectContaining({ userName: 'Ayla Şahin', status: 'PENDING' }),
  );
});

test('an approval rule is saved as its amount reads, and what is typed into the others stays', async () => {
  await openAt('/settings/approvals');
  await screen.findByDisplayValue('250.000,00');
  const [salesOrders] = screen.getAllByRole('switch', { name: 'Bu işlem onaya tabi olsun' });
  // Switching on the first rule makes its amount field appear, so the first field found below
  // belongs to it and the last to the rule already stored.
  await act(async () => void fireEvent.press(salesOrders ?? screen.root));
  const [first, last] = screen.getAllByLabelText('Bu tutar ve üstü (TL)');
  fireEvent.changeText(first ?? screen.root, '7.500');
  // Reads the stored rules, not the form, as texts such as 'CASH_PAYMENT 250000'.
  const limit = async () => {
    const rules = await approvalRules.list().fetch();
    return rules.map(({ subject, minAmount }) => `${subject} ${minAmount}`);
  };

  // Three decimals are refused, and the stored limit stays at 250000.
  fireEvent.changeText(last ?? screen.root, '50.000,005');
  await press('Kaydet');
  await screen.findByText('Geçerli bir tutar girin.');
  expect(await limit()).toEqual(['CASH_PAYMENT 250000']);
  fireEvent.changeText(last ?? screen.root, '50.000,00');
  await press('Kaydet');
  await screen.findByText(/Kural kaydedildi\./);
  expect(await limit()).toEqual(['CASH_PAYMENT 50000']);
  // The amount typed for the other rule was never saved, yet it outlives the saving of this one.
  screen.getByDisplayValue('7.500');

  await press('Bu işlem onaya tabi olsun', 'switch');
  await press('Kaydet');
  await screen.findByText(/Kural kaldırıldı\./);
  // Saving a rule that is switched off removes it instead of keeping it as inactive.
  expect(await limit()).toEqual([]);
  screen.getByDisplayValue('7.500');
});

test('those who may only look see the rules, and nothing to change', async () => {
  await startSignedIn();
  // The rights are narrowed before the first render, so the screen never starts with more.
  grant(['settings.view']);
  renderRouter('./src/app', { initialUrl: '/settings/approvals' });
  await screen.findByText('₺250.000,00');
  await screen.findByText('Elif Çınar, Zeynep Kaya');
  expect(screen.queryByRole('switch')).toBeNull();
  expect(screen.queryByRole('button', { name: 'Kaydet' })).toBeNull();
});

test('an API key is shown once, with the rights that were chosen, and withdrawn', async () => {
  await openAt('/settings/api-keys');
  await press('Yeni anahtar');
  type('Ad', 'Web sitesi');
  // This right is chosen from the start: pressing it switches it off, which is why the next
  // attempt finds none.
  await press(/^Ürün ve stok okuma/, 'switch');
  await press('Anahtar oluştur');
  await screen.findByText('En az bir yetki seçin.');
  await press('Cari ve bakiye okuma', 'switch');
  type('Son kullanma (isteğe bağlı)', '2026-01-01');
  await press('Anahtar oluştur');
  await screen.findByText('Bugünden sonraki bir gün girin.');
  type('Son kullanma (isteğe bağlı)', '');
  await press('Anahtar oluştur');
  const wholeKey = /^klv_\w+_[\w-]{32}$/;
  await screen.findByText(wholeKey);
  await press('Kapat');
  expect(screen.queryByText(wholeKey)).toBeNull();

  // One switch can stand for several rights: a single one was on, and the key has three.
  await screen.findByText(/3 yetki/);
  await press('Web sitesi iptal et');
  await press('İptal et');
  await waitFor(() => expect(screen.queryByRole('button', { name: /^Web sitesi/ })).toBeNull());
  await press('Yeni anahtar');
  // The next key is often for the like.
  expect(toggle('Cari ve bakiye okuma')).toBeChecked();
});

test('a key whose answer was lost and that was revoked since is not told as the new one', async () => {
  const service = await openAt('/settings/api-keys');
  await press('Yeni anahtar');
  type('Ad', 'Web sitesi');
  // The service creates the key but its answer gets lost, so the form knows nothing of it while
  // the list shows it.
  service.fail({ outcome: 'drop-response', on: /^POST api-keys/ });
  await press('Anahtar oluştur');
  const card = await screen.findByRole('button', { name: 'Web sitesi diğer işlemler' });
  const [lost] = await apiKeys.list().fetch();
  // Revoking raises the number of revoked keys, which is part of the identity of a creation. The
  // same form sent again therefore counts as a new request and is not answered with the dead key.
  await apiKeys.revoke(lost?.id ?? '');
  await act(async () => invalidateQueries('settings:api-keys:'));
  // The card must be gone before the next press, as that shows the list, and with it the count, to
  // be read anew.
  await waitFor(() => expect(card).not.toBeOnTheScreen());

  await press('Anahtar oluştur');
  // Only a key still in use offers this, so finding it shows that a second one was made.
  await press('Web sitesi iptal et');
});

test('a page of the audit log stays until the next one can be read', async () => {
  const service = await openAt('/settings/audit-logs');
  await screen.findByText(/^← 1\/\d+$/);
  const entries = () => screen.getAllByText(/ornek\.test/).length;
  // Only the second page fails, up to nine times, until `works` is called.
  const works = service.fail({ outcome: 500, times: 9, on: /audit-logs.*page=2/ });
  await press('Sonraki →');
  await screen.findByText(/Hizmet şu anda yanıt veremiyor\./);
  // The 20 entries of the first page are still there beside the error.
  expect(entries()).toBe(20);
  works();
  await press('Tekrar dene');
  await waitFor(() => expect(screen.queryByText(/Hizmet şu anda yanıt veremiyor\./)).toBeNull());
  const shown = await screen.findByRole('button', { name: /^← 2\/\d+$/ });
  // The number after the slash is the last page: '← 2/5' gives 5. The label may be under either
  // property.
  const last = Number(/\d+$/.exec(shown.props['aria-label'] ?? shown.props.accessibilityLabel));
  // Each page is awaited before the next press, up to the last, where there is nowhere further to
  // go.
  for (let page = 3; page <= last; page += 1) {
    await press('Sonraki →');
    await screen.findByText(`← ${page}/${last}`);
  }
  expect(screen.getByRole('button', { name: 'Sonraki →' })).toBeDisabled();
});
