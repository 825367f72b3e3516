/*
 * Draws the sheet on which a user creates an API key from a name, an optional last day and a set
 * of permissions. The form starts from the choice it is given, which may name permissions the user
 * does not hold; these stay in the form but are filtered out of the request. PermissionChoice
 * edits that one list in two ways, by preset and by single permission, so both kinds of toggle
 * always agree. After a save, the result goes to onCreated together with the choice for the next
 * key.
 */
import { useState } from 'react';
import { usePermissions, useQuery } from '@/data';
import { API_KEY_PRESETS, createApiKeyRequestSchema } from '@/domain';
import { DateField, FieldMessage, FormSheet, TextField, Toggle, toggled, useForm } from '@/ui';
import { apiKeys, type CreatedApiKey, hasExpired } from './access-api';

/** What the form begins with. The next key takes it over from the last one. */
type KeyChoice = { permissions: readonly string[]; expiresAt: string };

export const FIRST_CHOICE: KeyChoice = { permissions: API_KEY_PRESETS[0].permissions, expiresAt: '' };

type ApiKeySheetProps = {
  choice: KeyChoice;
  onCreated: (created: CreatedApiKey, choice: KeyChoice) => void;
  onClose: () => void;
};

export function ApiKeySheet({ choice, onCreated, onClose }: ApiKeySheetProps) {
  const { permissions: held } = usePermissions();
  // Until the list of keys has arrived this is empty, and the count of revoked keys that goes
  // along with the request is then 0.
  const keys = useQuery(apiKeys.list()).data ?? [];
  const form = useForm({
    initialValues: { name: '', ...choice },
    schema: createApiKeyRequestSchema,
    toRequest: ({ name, permissions, expiresAt }) => ({
      name,
      permissions: permissions.filter((key) => held.includes(key)),
      expiresAt,
    }),
    // Tests against the held permissions as toRequest does. A choice of which the user holds
    // nothing is therefore stopped here, although the list in the form is not empty, and the
    // request never goes out without a permission.
    validate: ({ permissions, expiresAt }) => ({
      permissions: !permissions.some((key) => held.includes(key)) && 'En az bir yetki seçin.',
      expiresAt: hasExpired(expiresAt) && 'Bugünden sonraki bir gün girin.',
    }),
    submit: (request) => apiKeys.create(request, keys.filter(({ revokedAt }) => revokedAt).length),
    fallback: 'Anahtar oluşturulamadı.',
  });
  const { name, permissions, expiresAt } = form.values;
  return (
    <FormSheet
      title="Yeni anahtar"
      form={form}
      saveLabel="Anahtar oluştur"
      canSave={name.trim().length >= 2}
      onClose={onClose}
      onSaved={(created) => onCreated(created, { permissions, expiresAt })}
    >
      <TextField
        label="Ad"
        required
        maxLength={120}
        placeholder="ör. Web sitesi, Trendyol aracı, Mali müşavir"
        {...form.field('name')}
      />
      <DateField label="Son kullanma (isteğe bağlı)" {...form.field('expiresAt')} />
      <PermissionChoice held={held} {...form.field('permissions')} />
    </FormSheet>
  );
}

type PermissionChoiceProps = {
  /** What the user may do, and can therefore give to a key. */
  held: readonly string[];
  value: readonly string[];
  onChange: (permissions: readonly string[]) => void;
  error?: string;
};

function PermissionChoice({ held, value, onChange, error }: PermissionChoiceProps) {
  const [showsEach, setShowsEach] = useState(false);
  return (
    <>
      <FieldMessage error={error} />
      {API_KEY_PRESETS.map(({ key, label, permissions }) => {
        // A preset stands for the part of it that the user holds. If it names A and B and the user
        // holds A, the toggle is on as soon as A is chosen.
        const usable: readonly string[] = permissions.filter((permission) => held.includes(permission));
        // Whatever the preset does not cover is kept in either direction. Taking the usable ones
        // out first also keeps them from being listed twice when a half-chosen preset is switched
        // on. Switching off removes permissions that another preset shares, so that one goes off
        // too.
        const others = value.filter((permission) => !usable.includes(permission));
        return (
          <Toggle
            key={key}
            label={label}
            hint={usable.length === 0 ? 'Bu yetkilere sahip değilsiniz.' : undefined}
            disabled={usable.length === 0}
            value={usable.length > 0 && usable.every((permission) => value.includes(permission))}
            onChange={(isOn) => onChange(isOn ? [...others, ...usable] : others)}
          />
        );
      })}
      <Toggle
        label={`Tek tek yetki seç (${value.length} seçili)`}
        value={showsEach}
        onChange={setShowsEach}
      />
      {showsEach &&
        [...held]
          .sort()
          .map((key) => (
            <Toggle
              key={key}
              label={key}
              value={value.includes(key)}
              onChange={() => onChange(toggled(value, key))}
            />
          ))}
    </>
  );
}
