import { useEffect, useEffectEvent, useRef } from 'react';
import { deviceStore, useAuth, useTenant } from '@/data';
import { isRecord } from '@/lib';
import { type Form, showAlert } from '@/ui';
import { newProduct, type ProductValues } from './product-values';

const PAUSE_MS = 1000;

/**
 * Keeps the card that somebody is writing on the device, one for each user and company, and offers it when the
 * form is opened again. `remove` drops it once the card is saved.
 */
export function useProductDraft({ values, dirty, setValues }: Form<ProductValues>) {
  const { user } = useAuth();
  const { selection } = useTenant();
  const key = `kl-draft:product-new:${selection.companyId ?? 'none'}:${user?.id}`;
  const text = dirty ? JSON.stringify(values) : null;
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);

  const remove = async () => {
    clearTimeout(pause.current);
    await deviceStore.remove([key]).catch(() => {});
  };
  const offer = useEffectEvent((draft: ProductValues) => {
    // The form has come back by itself.
    if (dirty) return;
    showAlert('Kaydedilmemiş taslak', 'Daha önce başladığınız ürün kartı taslağı bulundu.', [
      { text: 'Sil', style: 'destructive', onPress: () => void remove() },
      { text: 'Geri yükle', onPress: () => setValues(draft) },
    ]);
  });
  useEffect(() => {
    void readDraft(key).then((draft) => draft && offer(draft));
  }, [key]);
  useEffect(() => {
    if (text === null) return;
    pause.current = setTimeout(() => void deviceStore.set({ [key]: text }).catch(() => {}), PAUSE_MS);
    return () => clearTimeout(pause.current);
  }, [key, text]);

  return { remove };
}

async function readDraft(key: string): Promise<ProductValues | undefined> {
  try {
    const draft: unknown = JSON.parse((await deviceStore.get(key)) ?? 'null');
    return isRecord(draft) ? { ...newProduct, ...draft } : undefined;
  } catch {
    return undefined;
  }
}
