/*
 * Collects the carrier and tracking number with which an order is marked as shipped. The form hook
 * is apart from the sheet, so the page that calls it owns the values and passes the form in.
 */
import { CARGO_COMPANIES, changeEcommerceOrderStatusRequestSchema } from '@/domain';
import { type Form, FormSheet, PickerField, TextField, useForm } from '@/ui';
import { ecommerceApi } from './ecommerce-api';

const COMPANY_OPTIONS = CARGO_COMPANIES.map((name) => ({ value: name, label: name }));

type Shipping = { cargoCompany: string; trackingNumber: string };

/**
 * The first carrier is chosen from the start, so the tracking number is what is left to enter:
 * saving stays off while it is blank or only spaces.
 */
const notShipped: Shipping = { cargoCompany: CARGO_COMPANIES[0], trackingNumber: '' };

export const useShippingForm = (orderId: string) =>
  useForm({
    initialValues: notShipped,
    schema: changeEcommerceOrderStatusRequestSchema,
    // The status is fixed here, so submitting this form can only ask for SHIPPED.
    toRequest: (shipping) => ({ ...shipping, status: 'SHIPPED' as const }),
    submit: (request) => ecommerceApi.changeStatus(orderId, request),
  });

type ShippingSheetProps = { form: Form<Shipping>; onClose: () => void };

/** Hands an order over to a carrier. What is entered stays in the form of the page below when the sheet closes. */
export const ShippingSheet = ({ form, onClose }: ShippingSheetProps) => (
  <FormSheet
    title="Kargoya ver"
    form={{ ...form, dirty: false }}
    canSave={form.values.trackingNumber.trim() !== ''}
    saveLabel="Kargoya verildi"
    onClose={onClose}
  >
    <PickerField label="Kargo firması" options={COMPANY_OPTIONS} {...form.field('cargoCompany')} />
    <TextField label="Takip numarası" required maxLength={80} {...form.field('trackingNumber')} />
  </FormSheet>
);
