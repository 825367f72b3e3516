/*
 * Walks through the company wizard in the running app, with a test service behind it, and checks
 * what the service holds afterwards. The helpers find controls by label and wait for them, so a
 * test reads as the user's steps. Failures are armed in advance to break the set-up between its
 * requests; the table at the end checks the goals' modules without any screen.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { startSignedIn } from '@/data/testing';
import { DEFAULT_COMPANY_MODULES, type OnboardingGoalKey } from '@/domain';
import { modulesForGoals } from './onboarding-draft';

/**
 * The asynchronous `act` lets the work that a press starts settle before the test goes on.
 */
const press = async (label: string) => {
  const control = await screen.findByLabelText(label);
  await act(async () => fireEvent.press(control));
};
const type = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);

/**
 * Pushed on top of another screen, as in use, so that there is something behind the wizard to go
 * back to.
 */
const openWizard = () => {
  renderRouter('./src/app', { initialUrl: '/select-company' });
  act(() => router.push('/onboarding'));
};
const arriveHome = () => screen.findByTestId('tab-index');

/** Goes through the steps with the switches named turned on. */
async function fillIn(name: string, ...goals: string[]) {
  // Ends on the summary, with nothing sent yet.
  openWizard();
  await type('Şirket adı', name);
  await press('Devam');
  for (const goal of goals) await press(goal);
  await press('Devam');
}

const namesOf = async (path: string) =>
  (await apiClient.get<{ name: string }[]>(path)).map(({ name }) => name);
const companyNames = async () => {
  const { organizations } = await apiClient.get<{ organizations: { companies: { name: string }[] }[] }>(
    'tenant/options',
  );
  return organizations.flatMap(({ companies }) => companies.map(({ name }) => name));
};

test('the new company opens with its modules and first warehouse', async () => {
  await startSignedIn();
  // This goal switches on vehicles and, with them, the inventory, which is why a warehouse is
  // asked for though nobody chose stock.
  await fillIn('Çınar Döşeme', 'Servis araçları ve saha stoku');
  // Back moves one step within the wizard instead of leaving it.
  act(() => router.back());
  expect(screen.getByLabelText('İlk deponuzun adı')).toBeOnTheScreen();
  await press('Devam');
  expect(screen.getByLabelText('İlk depo: Merkez Depo')).toBeOnTheScreen();
  await press('Kurulumu tamamla');

  await arriveHome();
  // A finished wizard can't be returned to.
  expect(router.canGoBack()).toBe(false);
  expect(await namesOf('warehouses')).toEqual(['Merkez Depo']);
  expect(await apiClient.get('customization/modules')).toMatchObject({
    inventory: true,
    vehicles: true,
    sales: false,
    retail: false,
  });
});

test('until it is done the app stays in the company before, and a later wizard goes on with the same one', async () => {
  const { service, companies } = await startSignedIn();
  // The company gets created but its answer is lost; the second attempt must get past that without
  // creating another, and then fails at the modules.
  service.fail({ outcome: 'drop-response', on: /^POST companies/ });
  service.fail({ outcome: 400, on: /^PUT customization.modules/ });
  await fillIn('Çınar Döşeme', 'Teklif, sipariş ve fatura');
  await press('Kurulumu tamamla');
  await screen.findByText(/Kurulum tamamlanamadı/);
  await press('Kurulumu tamamla');
  await screen.findByText(/Hizmet şu anda yanıt veremiyor/);
  // Any company request will do here: its header shows which company the app is working in.
  await apiClient.get('current-accounts');
  expect(service.requests.at(-1)?.headers['x-company-id']).toBe(companies[0]?.companyId);

  // The third attempt gets as far as reading the companies. Unmounting then stands for ending the
  // app, with the draft left on the device.
  service.fail({ outcome: 400, on: /^GET tenant.options/ });
  await press('Kurulumu tamamla');
  await screen.findByText(/Hizmet şu anda yanıt veremiyor/);
  screen.unmount();

  openWizard();
  // Locked, because the stored draft knows that the company exists.
  expect(await screen.findByLabelText('Şirket adı')).toHaveProp('editable', false);
  await press('Devam');
  // The goal was still on from the first run, so this press switches it off. Without goals no
  // modules are chosen, hence the defaults below.
  await press('Teklif, sipariş ve fatura');
  await press('Devam');
  await press('Kurulumu tamamla');
  await arriveHome();
  expect(await apiClient.get('customization/modules')).toEqual(DEFAULT_COMPANY_MODULES);
  // One company after all the attempts, the lost answer included.
  expect((await companyNames()).filter((name) => name === 'Çınar Döşeme')).toHaveLength(1);
  screen.unmount();

  // Finishing has cleared the draft, so the next wizard starts empty.
  openWizard();
  expect(await screen.findByLabelText('Şirket adı')).toHaveProp('value', '');
});

test('a refused field is named where it can be mended', async () => {
  await startSignedIn();
  await fillIn('Çınar Döşeme');
  await press('Önceki adım');
  // One character over the limit of 150. The refusal comes at the end, from the summary, and has
  // to bring the user back to the step with this field.
  await type('İlk deponuzun adı', 'D'.repeat(151));
  await press('Devam');
  await press('Kurulumu tamamla');
  await screen.findByText(/İlk deponuzun adı: En çok 150 karakter olmalıdır./);
  expect(screen.getByLabelText('İlk deponuzun adı')).toBeOnTheScreen();
});

test('a tax number is checked once it is long enough, and at the latest before the next step', async () => {
  await startSignedIn();
  openWizard();
  await type('Şirket adı', ' Ç ');
  await press('Devam');
  await screen.findByText(/Şirket adını yazın./);
  await type('Şirket adı', 'Çınar Döşeme');
  // Nine digits without the spaces: too short to be marked while typing, but refused on the way to
  // the next step.
  await type('Vergi numarası (VKN veya T.C. kimlik no)', '123 456 789');
  expect(screen.queryByText(/Vergi numarası geçerli değil/)).toBeNull();
  await press('Devam');
  expect(screen.getByText(/Vergi numarası geçerli değil/)).toBeOnTheScreen();
});

// Goals on the left, the modules that must be on at the right; null means that no choice is sent.
test.each<[OnboardingGoalKey[], string[] | null]>([
  [[], null],
  [['reporting'], ['currentAccounts']],
  [
    ['sales', 'reporting'],
    ['currentAccounts', 'sales'],
  ],
  [['finance'], ['currentAccounts', 'finance']],
  [['inventory'], ['inventory']],
  [['vehicles'], ['inventory', 'vehicles']],
])('%j switches on %j', (goals, expected) => {
  const modules = modulesForGoals(goals);
  // `modules &&` lets null through; otherwise the modules that are off drop out, and the rest keep
  // the order in which `modulesForGoals` lists them.
  expect(modules && Object.entries(modules).flatMap(([key, isOn]) => (isOn ? key : []))).toEqual(expected);
});
