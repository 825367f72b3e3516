import { test as base, expect, type Page } from '@playwright/test';
import { createService, type Service } from '../service/service';
import { serveApp } from '../service/web-server';
import { ahead, moveClock } from '../test-clock';

/** Each test has the app and a fresh service to itself, whose faults it may switch on. */
export const test = base.extend<{ service: Service; app: Page; colleague: Page }>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads the fixtures from a pattern
  service: async ({}, use) => use(createService({ wishes: process.env.WISHES !== 'no' })),
  baseURL: async ({ service }, use) => {
    const { url, server } = await serveApp({ service, folder: 'dist', port: 0 });
    await use(url);
    server.close();
  },
  app: async ({ page }, use) => use(await openApp(page)),
  /** The app on another phone. */
  colleague: async ({ browser }, use) => use(await openApp(await browser.newPage())),
});

async function openApp(page: Page): Promise<Page> {
  await page.addInitScript(moveClock, ahead);
  await page.addInitScript(takeTime);
  await page.goto('/');
  return page;
}

/**
 * The flows press faster than people, whose second of two quick taps means what was there at the first. So each
 * click counts as a second after the last one, or as long as `data-pause` says.
 */
function takeTime() {
  let time = 0;
  const delay = (event: Event) => {
    time += Number(document.documentElement.dataset.pause ?? 1000);
    Object.defineProperty(event, 'timeStamp', { value: time });
  };
  addEventListener('click', delay, true);
}

export { expect };

export const press = (app: Page, button: string | RegExp) =>
  app.getByRole('button', { name: button, exact: true }).click();

export const type = (app: Page, field: string, text: string) =>
  app.getByRole('textbox', { name: field, exact: true }).fill(text);

/** Searches in the sheet that is open, and chooses the one account that is found. */
export async function chooseAccount(app: Page, name: string) {
  await type(app, 'Cari ara', name);
  const accounts = app.getByRole('dialog').getByRole('button', { name: /, CARI/ });
  // What was listed before the search goes with its answer, and would move under the finger.
  await expect(accounts).toHaveText([new RegExp(name)]);
  await accounts.click();
}

export const openTab = (app: Page, tab: string) => app.getByRole('tab', { name: tab }).click();

/** Has the service carry out the next request to this path without the app hearing of it. */
export const loseAnswer = (app: Page, path: string) =>
  app.route(`**/${path}`, (route) => route.fetch().then(() => route.abort()), { times: 1 });

export async function signIn(app: Page, email = 'sahip@ornek.test', password = 'kelvora-demo') {
  await type(app, 'E-posta veya kullanıcı adı', email);
  await type(app, 'Şifre', password);
  await press(app, 'Giriş Yap');
}

/** Signs in and opens the company that most of the records belong to. */
export async function openCompany(app: Page, email?: string) {
  await signIn(app, email);
  await press(app, /^Çınar Mobilya/);
  // By then the choice is stored, without which no other address opens.
  await app.getByRole('tab', { name: 'Ana Sayfa' }).waitFor();
}
