const chatUrl = process.env.EXPO_PUBLIC_WHATSAPP_URL ?? 'https://wa.me';

/**
 * A phone number as chat links take it: international digits without a plus; null when it is
 * none. Numbers without a country code count as Turkish.
 */
export function normalizeTrPhone(phone: string | null | undefined): string | null {
  const digits = (phone ?? '')
    .replace(/\D/g, '')
    .replace(/^00/, '')
    .replace(/^0(?=\d{10}$)/, '90')
    .replace(/^(?=5\d{9}$)/, '90');
  return digits.length >= 11 && digits.length <= 15 ? digits : null;
}

/** Opens a chat, with the message filled in. Without a usable number the user picks whom to write to. */
export const whatsappUrl = (phone: string | null | undefined, message?: string) =>
  `${chatUrl}/${normalizeTrPhone(phone) ?? ''}${message ? `?text=${encodeURIComponent(message)}` : ''}`;
