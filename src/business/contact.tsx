import { Linking } from '@/design-system';
import { type Action, Button, ButtonRow, showAlert } from '@/ui';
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
  const texts = Object.entries(draft).map(([name, text]) => `${name}=${encodeURIComponent(text)}`);
  return openAddress(`mailto:${address}${texts.length > 0 ? `?${texts.join('&')}` : ''}`);
}

/** Opens a chat with the message filled in. Without a usable number the user picks whom to write to. */
export const writeWhatsapp = (phone: string | null | undefined, message?: string) =>
  openAddress(whatsappUrl(phone, message));

export type Contact = { phone?: string | null; email?: string | null };

/** The ways to reach somebody, as the actions of a `RecordCard`; those without a number or address are left out. */
export const contactActions = ({ phone, email }: Contact): Action[] => [
  ...(phone ? [{ label: 'Ara', onPress: () => void callPhone(phone) }] : []),
  ...(email ? [{ label: 'E-posta', onPress: () => void writeEmail(email) }] : []),
  ...(normalizeTrPhone(phone) ? [{ label: 'WhatsApp', onPress: () => void writeWhatsapp(phone) }] : []),
];

/** The same as a row of buttons, on a record's own page. */
export function ContactButtons(contact: Contact) {
  const actions = contactActions(contact);
  if (actions.length === 0) return null;
  return (
    <ButtonRow>
      {actions.map((action) => (
        <Button key={action.label} variant="secondary" {...action} />
      ))}
    </ButtonRow>
  );
}
