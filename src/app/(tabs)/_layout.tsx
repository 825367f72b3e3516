import { Slot } from 'expo-router';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default Slot;
