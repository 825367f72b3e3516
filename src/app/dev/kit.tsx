import { lazy } from 'react';
import NotFoundScreen from '../+not-found';

/** The kit at a glance, for those who build with it; other builds leave it out. */
export default process.env.EXPO_PUBLIC_KIT_PAGE === '1'
  ? lazy(() => import('@/shell/kit-gallery'))
  : NotFoundScreen;
