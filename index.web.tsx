// Must come first, or Fast Refresh doesn't work.
import '@expo/metro-runtime';
// Before the navigator, which would otherwise hear of the browser's back button first.
import '@/ui/form/browser-back';
// Before the router, which reads the address as it loads.
import '@/shell/start-at-sign-in.web';

import { ExpoRoot } from 'expo-router';
import { renderRootComponent } from 'expo-router/build/renderRootComponent';
import Head from 'expo-router/head';

/**
 * The browser loads a screen's code on its first visit. What everybody passes at the start,
 * and the titles of the areas come with the page instead, as each would cost a wait of its own.
 * The development server has no screens to load apart.
 */
const atStart = require.context('./src/app', true, /^\.\/([a-z-]+\/_layout|_layout|index|login)\.tsx$/);
const onVisit = __DEV__
  ? require.context('./src/app', true, /^(?!\.\/([a-z-]+\/_layout|_layout|index|login)\.tsx$).*\.tsx$/)
  : require.context(
      './src/app',
      true,
      /^(?!\.\/([a-z-]+\/_layout|_layout|index|login)\.tsx$).*\.tsx$/,
      'lazy',
    );

/**
 * Loads a screen's code; without a connection it comes when that is back. A line that drops and returns may fail
 * it as well, when the browser counts as online again.
 */
async function load(file: string, pauses = [500, 2000, 5000]): Promise<unknown> {
  try {
    return await onVisit(file);
  } catch (error) {
    const [pause, ...rest] = pauses;
    if (!navigator.onLine)
      await new Promise((resolve) => addEventListener('online', resolve, { once: true }));
    else if (pause) await new Promise((resolve) => setTimeout(resolve, pause));
    else throw error;
    return load(file, rest);
  }
}

/** The router asks for every layout at the start, if only for its settings: loads one when it is drawn. */
const whenDrawn = (file: string) => ({
  // biome-ignore lint/suspicious/noThenProperty: the router and React wait for a screen's code this way
  then: (...wait: Parameters<Promise<unknown>['then']>) => load(file).then(...wait),
});

const routes = Object.assign(
  (file: string) => {
    if (atStart.keys().includes(file)) return atStart(file);
    return __DEV__ ? onVisit(file) : whenDrawn(file);
  },
  {
    id: onVisit.id,
    keys: () => [...atStart.keys(), ...onVisit.keys()],
    resolve: (file: string) => file,
  },
);

renderRootComponent(() => (
  <Head.Provider>
    <ExpoRoot context={routes} />
  </Head.Provider>
));
