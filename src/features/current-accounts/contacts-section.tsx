/*
 * Shows the contacts of an account as cards and, for users with the permission, adds, edits and
 * deactivates them or makes one primary. The cards' quick actions write straight away, while
 * adding and editing go through a sheet whose state lives in the section. Both ways end in the
 * same save, where the presence of an id decides between changing a contact and making a new one.
 */
import { useState } from 'react';
import { entryOf, Permission, usePermissions, useQuery } from '@/data';
import { createCurrentAccountContactRequestSchema, updateCurrentAccountContactRequestSchema } from '@/domain';
import { personName } from '@/lib';
import {
  Button,
  FormSheet,
  QueryView,
  RecordCard,
  StatusBadge,
  TextField,
  Toggle,
  useAction,
  useEditForm,
} from '@/ui';
import { type AccountContact, contacts } from './account-records-api';

type ContactsSectionProps = { accountId: string };

/** The people to talk to at an account. */
export function ContactsSection({ accountId }: ContactsSectionProps) {
  const { run } = useAction();
  // Governs the add button and the card actions alike; reading the list does not depend on it.
  const mayChange = usePermissions().can(Permission.CURRENT_ACCOUNT_MANAGE_CONTACTS);
  const query = useQuery(contacts.list(accountId));
  // An empty object opens the sheet for a new contact, one with a contact opens it for editing,
  // and undefined closes it.
  const [open, setOpen] = useState<{ contact?: AccountContact }>();

  // Patches this contact's flag and nothing else. The contact that was primary before is not
  // written from here.
  const makePrimary = (id: string) =>
    run(`make primary ${id}`, () => contacts.save(accountId, id, { isPrimary: true }), {
      fallback: 'Güncellenemedi.',
    });
  // The id in the action's key keeps the deactivation of one contact apart from that of another.
  const deactivate = (id: string) =>
    run(`deactivate ${id}`, () => contacts.deactivate(accountId, id), {
      fallback: 'Kişi pasife alınamadı.',
    });
  return (
    <>
      {mayChange && <Button label="Yeni Kişi Ekle" variant="secondary" onPress={() => setOpen({})} />}
      {open && <ContactSheet accountId={accountId} {...open} onClose={() => setOpen(undefined)} />}
      <QueryView query={query} empty={{ title: 'Henüz kişi yok' }}>
        {(all) =>
          all.map((contact) => (
            <RecordCard
              key={contact.id}
              title={personName(contact)}
              badge={contact.isPrimary && <StatusBadge label="Birincil" tone="info" />}
              lines={[[contact.title, contact.phone, contact.email].map((text) => text || '—').join(' · ')]}
              actions={
                mayChange
                  ? [
                      { label: 'Düzenle', onPress: () => setOpen({ contact }) },
                      !contact.isPrimary && { label: 'Birincil Yap', onPress: () => makePrimary(contact.id) },
                      { label: 'Pasife Al', onPress: () => deactivate(contact.id) },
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
 * Without a contact the sheet makes a new one.
 */
type ContactSheetProps = { accountId: string; contact?: AccountContact; onClose: () => void };

function ContactSheet({ accountId, contact, onClose }: ContactSheetProps) {
  // The contact decides the record, the query and the schema together, and these must agree: an
  // edit checked against the schema for new contacts would follow the wrong rules. The query picks
  // this contact's entry out of the account's list, as there is no request for a single contact.
  const form = useEditForm({
    record: contact ?? null,
    query: contact ? entryOf(contacts.list(accountId), contact.id) : null,
    initialValues: { firstName: '', lastName: '', title: '', phone: '', email: '', isPrimary: false },
    schema: contact ? updateCurrentAccountContactRequestSchema : createCurrentAccountContactRequestSchema,
    // No separate identity is given, so the whole request serves as one. That works because
    // nothing is added to what the user entered, unlike with a new address.
    create: (request) => contacts.save(accountId, undefined, request),
    // The id comes from the record that the form holds, and it turns the save into a patch.
    update: (request, { id }) => contacts.save(accountId, id, request),
    fallback: 'Kişi kaydedilemedi.',
  });
  // The title follows the form's record and not the prop, so it names what saving will do.
  return (
    <FormSheet title={form.record ? 'Kişiyi Düzenle' : 'Yeni Kişi'} form={form} onClose={onClose}>
      <TextField label="Ad" required {...form.field('firstName')} />
      <TextField label="Soyad" required {...form.field('lastName')} />
      <TextField label="Unvan" {...form.field('title')} />
      <TextField label="Telefon" keyboardType="phone-pad" {...form.field('phone')} />
      <TextField label="E-posta" keyboardType="email-address" {...form.field('email')} />
      <Toggle label="Birincil kişi" {...form.field('isPrimary')} />
    </FormSheet>
  );
}
