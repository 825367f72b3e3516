import { execFileSync } from 'node:child_process';

/** The Chromium that CHROMIUM_PATH names, or the one on the PATH. */
export const chromiumPath =
  process.env.CHROMIUM_PATH ??
  execFileSync('sh', ['-c', 'command -v chromium || command -v google-chrome'], { encoding: 'utf8' }).trim();
