/*
 * Lists the addresses of an account and lets users with the permission add, edit, deactivate or
 * make them a default. One piece of state decides whether the sheet is open and for which address.
 * The sheet turns its fields into a request, and the writes go through the shared address records,
 * which patch when there is an id and post when there is none. Whether a new address becomes the
 * default is decided at the moment of saving, not when the sheet opens.
 */
import { useState } from 'react';
import { entryOf, Permission, usePermissions, useQuery } from '@/data';
import { View } from '@/design-system';
import {
  createCurrentAccountAddressRequestSchema,
  type UpdateCurrentAccountAddressRequest,
  updateCurrentAccountAddressRequestSchema,
} from '@/domain';
import {
  Button,
  FormSheet,
  kitStyles,
  QueryView,
  RecordCard,
  StatusBadge,
  TextField,
  useAction,
  useEditForm,
} from '@/ui';
import { type AccountAddress, addresses } from './account-records-api';

type AddressesSectionProps = { accountId: string };

/** Where an account gets its invoices and its goods. */
export function AddressesSection({ accountId }: AddressesSectionProps) {
  const { run } = useAction();
  // Without this permission the list is still shown, but with no add button and no actions on the
  // cards.
  const mayChange = usePermissions().can(Permission.CURRENT_ACCOUNT_MANAGE_ADDRESSES);
  const query = useQuery(addresses.list(accountId));
  // Undefined means closed, an empty object means a new address, and an object with an address
  // means editing that one.
  const [open, setOpen] = useState<{ address?: AccountAddress }>();

  // Sends one flag alone, such as { isDefaultBilling: true }, so the label, the place and the
  // other default are not part of the change. The flag is also in the action's key, which keeps
  // the two uses of one address apart.
  const makeDefault = (id: string, use: 'isDefaultBilling' | 'isDefaultShipping') =>
    run(`${use} ${id}`, () => addresses.save(accountId, id, { [use]: true }), {
      fallback: 'Güncellenemedi.',
    });
  // A deactivated address no longer counts in the list, so after the last one is gone the next
  // address added is a first one again.
  const deactivate = (id: string) =>
    run(`deactivate ${id}`, () => addresses.deactivate(accountId, id), {
      fallback: 'Adres pasife alınamadı.',
    });
  return (
    <>
      {mayChange && <Button label="Yeni Adres Ekle" variant="secondary" onPress={() => setOpen({})} />}
      {open && <AddressSheet accountId={accountId} {...open} onClose={() => setOpen(undefined)} />}
      <QueryView query={query} empty={{ title: 'Henüz adres yok' }}>
        {(all) =>
          all.map((address) => (
            <RecordCard
              key={address.id}
              title={address.label}
              lines={[placeOf(address), <Defaults key="defaults" {...address} />]}
              actions={
                mayChange
                  ? [
                      { label: 'Düzenle', onPress: () => setOpen({ address }) },
                      !address.isDefaultBilling && {
                        label: 'Fatura Varsayılanı Yap',
                        onPress: () => makeDefault(address.id, 'isDefaultBilling'),
                      },
                      !address.isDefaultShipping && {
                        label: 'Sevkiyat Varsayılanı Yap',
                        onPress: () => makeDefault(address.id, 'isDefaultShipping'),
                      },
                      { label: 'Pasife Al', onPress: () => deactivate(address.id) },
                    ]
                  : []
              }
            />
          ))
        }
      </QueryView>
    </>
  );
}

/**
 * Leaves out empty texts as well as missing ones, since a cleared field may come back as ''.
 */
const commaBetween = (...texts: readonly (string | null | undefined)[]) => texts.filter(Boolean).join(', ');

/**
 * With no second line and no district this gives "Liman Yolu 4 · Antalya".
 */
const placeOf = ({ line1, line2, district, city }: AccountAddress) =>
  `${commaBetween(line1, line2)} · ${commaBetween(district, city)}`;

/**
 * Takes the whole address as props but reads only the two flags. An address may carry both badges,
 * one, or none.
 */
function Defaults({ isDefaultBilling, isDefaultShipping }: AccountAddress) {
  if (!isDefaultBilling && !isDefaultShipping) return null;
  return (
    <View style={kitStyles.wrapRow}>
      {isDefaultBilling && <StatusBadge label="Varsayılan Fatura" tone="info" />}
      {isDefaultShipping && <StatusBadge label="Varsayılan Sevkiyat" tone="info" />}
    </View>
  );
}

type AddressSheetProps = { accountId: string; address?: AccountAddress; onClose: () => void };

function AddressSheet({ accountId, address, onClose }: AddressSheetProps) {
  /** The first address of an account is where everything goes. */
  const add = async (request: UpdateCurrentAccountAddressRequest) => {
    // Fetched here because the list on the screen may have failed to load, and a failed list must
    // not pass for an empty one. If this fetch rejects, nothing is posted.
    const isFirst = (await addresses.list(accountId).fetch()).length === 0;
    const defaults = { isDefaultBilling: isFirst, isDefaultShipping: isFirst };
    // The entry without the flags is the identity. If a first try got through unnoticed, a second
    // would find one address and turn both flags to false, though the user entered the same thing.
    return addresses.save(accountId, undefined, { ...request, ...defaults }, request);
  };
  // With a record the form updates it, and with null it creates one from the initial values. The
  // schema follows the same choice.
  const form = useEditForm({
    record: address ?? null,
    query: address ? entryOf(addresses.list(accountId), address.id) : null,
    initialValues: { label: 'Merkez', line1: '', city: '', district: '' },
    schema: address ? updateCurrentAccountAddressRequestSchema : createCurrentAccountAddressRequestSchema,
    create: add,
    // The id makes this a patch. The defaults are not among the form's fields; they are changed
    // from the card's actions.
    update: (request, { id }) => addresses.save(accountId, id, request),
    fallback: 'Adres kaydedilemedi.',
  });
  return (
    <FormSheet title={form.record ? 'Adresi Düzenle' : 'Yeni Adres'} form={form} onClose={onClose}>
      <TextField label="Etiket (ör. Merkez, Depo)" required {...form.field('label')} />
      <TextField label="Adres satırı" required {...form.field('line1')} />
      <TextField label="İl" required {...form.field('city')} />
      <TextField label="İlçe" {...form.field('district')} />
    </FormSheet>
  );
}
