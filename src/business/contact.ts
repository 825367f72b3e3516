import Mail from 'lucide-react-native/icons/mail';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import Phone from 'lucide-react-native/icons/phone';
import { Linking } from '@/design-system';
import { type Action, showAlert } from '@/ui';
import { normalizeTrPhone, whatsappUrl } from './whatsapp';

/** Opens an address in the app that it belongs to, such as the telephone or the mail; a phone may have none. */
export async function openAddress(url: string): Promise<void> {
  await Linking.openURL(url).catch(() =>
    showAlert('Açılamadı', 'Bu cihazda bunu açacak bir uygulama bulunamadı.'),
  );
}

export const callPhone = (phone: string) => openAddress(`tel:${phone.replace(/\s/g, '')}`);

/** Opens a new mail. Nothing is sent before the user sends it. */
export function writeEmail(address: string, draft: { subject?: string; body?: string } = {}) {
  const recipient = encodeURIComponent(address).replace('%40', '@');
  const texts = Object.entries(draft).map(([name, text]) => `${name}=${encodeURIComponent(text)}`);
  return openAddress(`mailto:${recipient}${texts.length > 0 ? `?${texts.join('&')}` : ''}`);
}

/** Opens a chat with the message filled in. Without a usable number the user picks whom to write to. */
export const writeWhatsapp = (phone: string | null | undefined, message?: string) =>
  openAddress(whatsappUrl(phone, message));

type Contact = { phone?: string | null; email?: string | null };

/** The ways to reach somebody, among the actions of a record; those without a number or address are left out. */
export const contactActions = ({ phone, email }: Contact): Action[] => [
  ...(phone ? [{ label: 'Ara', icon: Phone, onPress: () => void callPhone(phone) }] : []),
  ...(email ? [{ label: 'E-posta', icon: Mail, onPress: () => void writeEmail(email) }] : []),
  ...(normalizeTrPhone(phone)
    ? [{ label: 'WhatsApp', icon: MessageCircle, onPress: () => void writeWhatsapp(phone) }]
    : []),
];
