import { getWholeOutbox, useAuth } from '@/data';
import { showAlert } from '@/ui';

/** Asks whether to sign out, and does so. */
export function useSignOut(): () => void {
  const { logout } = useAuth();
  return () => {
    const { length } = getWholeOutbox();
    const waiting = `${length} işlem gönderilmedi; siz yeniden giriş yapana kadar bu cihazda bekler.`;
    showAlert('Çıkış yapılsın mı?', `Bu cihazdaki oturumunuz kapanır.${length > 0 ? ` ${waiting}` : ''}`, [
      { text: 'Vazgeç', style: 'cancel' },
      // However it ends, the app leads whoever is signed out to sign-in.
      { text: 'Çıkış Yap', style: 'destructive', onPress: () => logout().catch(() => {}) },
    ]);
  };
}
