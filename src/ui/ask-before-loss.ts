import { showAlert } from './alert';

/** Asks whether changes that aren't saved may go, and leaves if so. */
export const confirmDiscard = (leave: () => void) =>
  showAlert(
    'Kaydedilmemiş değişiklikler',
    'Değişiklikleriniz kaybolacak. Çıkmak istediğinize emin misiniz?',
    [
      { text: 'Düzenlemeye devam et', style: 'cancel' },
      { text: 'Çık', style: 'destructive', onPress: leave },
    ],
  );
