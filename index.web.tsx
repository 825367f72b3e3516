// Must come first, or Fast Refresh doesn't work.
import '@expo/metro-runtime';
// Before the navigator, which would otherwise hear of the browser's back button first.
import '@/ui/browser-back';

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

const routes = Object.assign((file: string) => (atStart.keys().includes(file) ? atStart : onVisit)(file), {
  id: onVisit.id,
  keys: () => [...atStart.keys(), ...onVisit.keys()],
  resolve: (file: string) => file,
});

renderRootComponent(() => (
  <Head.Provider>
    <ExpoRoot context={routes} />
  </Head.Provider>
));
