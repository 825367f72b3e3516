/**
 * Measures, side by side, how long a browser takes from opening the page to a usable field:
 * the sign-in form of this app, and a single field in an empty app of the same stack, built alike.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { type Browser, chromium } from '@playwright/test';
import { chromiumPath } from '../e2e/chromium';
import { createService } from '../service/service';
import { serveApp } from '../service/web-server';

/**
 * On a quiet machine it is 1.44, nearly all of it the router's, which has hundreds of screens to know, and the
 * loading of their shared code. The app's own code runs for a hundredth of a second.
 */
const limit = 1.5;
const loads = 41;
const root = resolve(__dirname, '..');
const emptyApp = join(root, '.expo', 'empty-app');

const emptyFiles: Record<string, string> = {
  'package.json': '{ "name": "empty", "main": "expo-router/entry" }',
  'app.json': JSON.stringify({
    expo: {
      name: 'Empty',
      slug: 'empty',
      plugins: ['expo-router'],
      web: { bundler: 'metro', output: 'single' },
    },
  }),
  'babel.config.js': "module.exports = { presets: ['babel-preset-expo'] };",
  'metro.config.js': `const config = require('expo/metro-config').getDefaultConfig(__dirname);
config.watchFolders = [${JSON.stringify(root)}];
module.exports = config;`,
  'src/app/index.tsx': `import { TextInput } from 'react-native';
export default () => <TextInput placeholder="Şifre" />;`,
};

/** Builds this app, or another one's folder, and answers where the result lies. */
function build(otherApp?: string): string {
  execFileSync(join(root, 'script', 'build-web'), otherApp ? [otherApp] : []);
  return join(otherApp ?? root, 'dist');
}

/** The page itself takes the time: from outside, a field is only seen at some later look. */
async function millisecondsToField(browser: Browser, url: string): Promise<number> {
  const page = await browser.newPage();
  await page.addInitScript(() => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector('[placeholder="Şifre"]')) return;
      observer.disconnect();
      // Once it has been painted.
      requestAnimationFrame(() => setTimeout(() => performance.mark('field')));
    }).observe(document, { childList: true, subtree: true });
  });
  await page.goto(url);
  const mark = await page.waitForFunction(() => performance.getEntriesByName('field')[0]?.startTime);
  const passed = Number(await mark.jsonValue());
  await page.close();
  return passed;
}

const median = (values: number[]) =>
  values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

async function main() {
  rmSync(emptyApp, { recursive: true, force: true });
  mkdirSync(join(emptyApp, 'src', 'app'), { recursive: true });
  for (const [name, text] of Object.entries(emptyFiles)) writeFileSync(join(emptyApp, name), text);

  const serveFresh = (folder: string) => serveApp({ service: createService(), folder, port: 0 });
  const empty = await serveFresh(build(emptyApp));
  const kelvora = await serveFresh(build());
  const browser = await chromium.launch({ executablePath: chromiumPath });
  const times = { empty: [] as number[], kelvora: [] as number[] };
  for (let load = 0; load < loads; load += 1) {
    // In turn, so that whatever else the machine does meets both.
    times.empty.push(await millisecondsToField(browser, empty.url));
    times.kelvora.push(await millisecondsToField(browser, kelvora.url));
  }
  await browser.close();

  const result = { empty: median(times.empty), kelvora: median(times.kelvora) };
  const factor = result.kelvora / result.empty;
  console.table({
    'empty app': { ms: Math.round(result.empty) },
    'sign-in form': { ms: Math.round(result.kelvora), factor: factor.toFixed(2), limit },
  });
  process.exit(factor > limit ? 1 : 0);
}

main();
