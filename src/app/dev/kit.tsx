import { lazy } from 'react';
import NotFoundScreen from '../+not-found';

/** Only builds that ask for the page carry it. */
const Page =
  process.env.EXPO_PUBLIC_KIT_PAGE === '1' ? lazy(() => import('@/business/kit/kit-page')) : NotFoundScreen;

/** The kit at a glance, for those who build with it. */
export default function KitPage() {
  return <Page />;
}
