import { defineConfig } from '@playwright/test';
import { chromiumPath } from './chromium';

// The service beside the page, and the flows themselves, count days as the page does.
process.env.TZ = 'Europe/Istanbul';
// Every flow begins on this day. TEST_TIME=2028-02-29T10:00+03:00 npx playwright test -c e2e tries another one.
process.env.TEST_TIME ??= '2027-02-10T10:00+03:00';

export default defineConfig({
  testDir: '.',
  outputDir: '../test-results',
  fullyParallel: true,
  workers: 4,
  reporter: 'line',
  timeout: 120_000,
  expect: { timeout: 15_000 },
  use: {
    viewport: { width: 390, height: 844 },
    locale: 'tr-TR',
    timezoneId: 'Europe/Istanbul',
    launchOptions: { executablePath: chromiumPath },
    screenshot: 'only-on-failure',
  },
});
