import { apiPath, createQueries, createWrites } from '@/data';
import type {
  NotePrivacyLevel,
  UpdateCurrentAccountAddressRequest,
  UpdateCurrentAccountContactRequest,
  UpdateCurrentAccountNoteRequest,
} from '@/domain';

/** A person to talk to at the account. */
export type AccountContact = {
  id: string;
  firstName: string;
  lastName: string;
  title?: string;
  phone?: string;
  email?: string;
  isPrimary: boolean;
};

export type AccountAddress = {
  id: string;
  label: string;
  line1: string;
  line2?: string;
  district?: string;
  city: string;
  isDefaultBilling: boolean;
  isDefaultShipping: boolean;
};

export type AccountNote = {
  id: string;
  content: string;
  privacyLevel: NotePrivacyLevel;
  isPinned: boolean;
  authorName: string;
  createdAt: string;
};

/** Small records that belong to one account. */
function accountRecords<Row, Changes>(name: 'contacts' | 'addresses' | 'notes') {
  const keys = `finance:accounts:${name}:` as const;
  const { get } = createQueries(keys);
  // The timeline tells of them, too.
  const { post, patch, remove } = createWrites('finance:accounts:');
  return {
    keys,
    list: (accountId: string) => get<Row[]>(apiPath`current-accounts/${accountId}/${name}`),
    /** Changes the record of this id, or makes a new one. What the user entered tells a new one again. */
    save: (accountId: string, id: string | undefined, body: Changes, identity: Changes = body) =>
      id
        ? patch(apiPath`current-accounts/${accountId}/${name}/${id}`, body)
        : post(apiPath`current-accounts/${accountId}/${name}`, body, { identity, about: null }),
    /** It stays with the service, out of sight. */
    deactivate: (accountId: string, id: string) =>
      remove(apiPath`current-accounts/${accountId}/${name}/${id}`),
  };
}

export const contacts = accountRecords<AccountContact, UpdateCurrentAccountContactRequest>('contacts');
export const addresses = accountRecords<AccountAddress, UpdateCurrentAccountAddressRequest>('addresses');
export const notes = accountRecords<AccountNote, UpdateCurrentAccountNoteRequest>('notes');
