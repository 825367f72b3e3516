import type { Area } from '../area';
import { authRoutes } from './auth';
import { notificationRoutes } from './notifications';
import { tellHistory } from './notifications.seed';
import { ownAccountRoutes } from './own-account';
import { preferenceRoutes } from './preferences';
import { signUpRoutes } from './sign-up';
import { tenantRoutes } from './tenants';

/** Who may sign in, and where they work. What is kept of them belongs to no company. */
export const users: Area = {
  routes: [
    ...authRoutes,
    ...signUpRoutes,
    ...ownAccountRoutes,
    ...tenantRoutes,
    ...preferenceRoutes,
    ...notificationRoutes,
  ],
  history: { furniture: [tellHistory] },
};
