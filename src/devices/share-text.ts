import { Share } from '@/design-system';

/** Offers the text to the phone's other apps. */
export async function shareText(message: string): Promise<void> {
  await Share.share({ message });
}
