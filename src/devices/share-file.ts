import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { showAlert } from '@/ui';

/** Offers the file to the phone's other apps, and ends when the user is done with it. */
export async function shareFile(uri: string, mimeType?: string): Promise<void> {
  if (await isAvailableAsync()) await shareAsync(uri, { mimeType });
  else showAlert('Paylaşım kullanılamıyor', 'Bu cihazda dosya paylaşımı desteklenmiyor.');
}
