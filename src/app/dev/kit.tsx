import { KitGallery } from '@/shell/kit-gallery';
import NotFoundScreen from '../+not-found';

/** The kit at a glance, for those who build with it. */
export default process.env.EXPO_PUBLIC_KIT_PAGE === '1' ? KitGallery : NotFoundScreen;
