import { Muted } from '@/ui';

/** Stands at the prices of goods, which cost more at the till. */
export const VatNote = () => <Muted>Fiyatlar KDV hariçtir; satışta KDV eklenir.</Muted>;
