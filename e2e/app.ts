import { test as base, type Page } from '@playwright/test';
import { createService, type Service } from '../service/service';
import { serveApp } from '../service/web-server';

/** Each test has the app and a fresh service to itself, whose faults it may switch on. */
export const test = base.extend<{ service: Service; app: Page }>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads the fixtures from a pattern
  service: async ({}, use) => use(createService()),
  app: async ({ page, service }, use) => {
    const { url, server } = await serveApp({ service, folder: 'dist', port: 0 });
    await page.goto(url);
    await use(page);
    server.close();
  },
});

export { expect } from '@playwright/test';

export async function signIn(app: Page, email = 'sahip@ornek.test') {
  await app.getByPlaceholder('E-posta veya kullanıcı adı').fill(email);
  await app.getByPlaceholder('Şifre').fill('kelvora-demo');
  await app.getByRole('button', { name: 'Giriş Yap' }).click();
}
