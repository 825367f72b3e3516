import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share } from '@/design-system';
import { showAlert } from '@/ui';

/** Offers a file of the device to other apps, and ends when the user is done with it. */
export async function offerFile(uri: string, mimeType?: string): Promise<void> {
  if (await isAvailableAsync()) await shareAsync(uri, { mimeType });
  else showAlert('Paylaşım kullanılamıyor', 'Bu cihazda dosya paylaşımı desteklenmiyor.');
}

/** Offers a text, such as an address, to other apps. */
export async function offerText(message: string): Promise<void> {
  await Share.share({ message });
}
