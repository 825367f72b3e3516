import { secureTokens } from '@/data/session/session';

// Where it is known at once that nobody is signed in, the app needn't be drawn twice to get to sign-in.
if (location.pathname === '/' && secureTokens.isKnownEmpty()) history.replaceState(null, '', '/login');
