import type { PaymentLink } from '@/data';
import { shareText } from '@/devices/share';
import { money } from '@/ui';

/** Offers the link to other apps, in the words that the customer reads. */
export const sharePaymentLink = ({ description, amount, currency, url }: PaymentLink) =>
  shareText(
    `${description} — ${money(amount, currency)} tutarındaki ödemenizi kartla yapabilirsiniz: ${url}`,
  );
