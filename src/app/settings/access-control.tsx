/*
 * Edits the access policy, meaning the allowed IP addresses and the approval of new devices, and
 * decides on the known devices below it. The policy is asked for fresh before the form mounts, and
 * the device list loads on its own inside it. Saving the form sends the policy, whereas a decision
 * on a device is sent at once by its card and does not wait for the save.
 */
import { useQuery } from '@/data';
import { accessPolicyRequestSchema, isValidIpRule, TRUSTED_DEVICE_STATUS_LABELS } from '@/domain';
import { type AccessPolicy, accessControl, type TrustedDevice } from '@/features/access/access-api';
import {
  Button,
  dateTime,
  EnumBadge,
  FormScreen,
  joinTexts,
  Muted,
  pullToRefresh,
  QueryScreen,
  QueryView,
  RecordCard,
  SectionTitle,
  TextField,
  Toggle,
  useAction,
  useEditForm,
} from '@/ui';

export default function AccessControlScreen() {
  return (
    <QueryScreen query={useQuery(accessControl.policy(), { fresh: true })} ownScreen={false}>
      {(policy) => <PolicyForm policy={policy} />}
    </QueryScreen>
  );
}

/**
 * Splits at runs of blanks, commas and semicolons. 'a, b;' gives 'a', 'b' and an empty tail, which
 * the filter drops; empty text gives an empty list.
 */
const entriesOf = (text: string) => text.split(/[\s,;]+/).filter(Boolean);

function PolicyForm({ policy }: { policy: AccessPolicy }) {
  const devices = useQuery(accessControl.devices());
  const form = useEditForm({
    record: policy,
    query: accessControl.policy(),
    initialValues: { ipRestrictionEnabled: false, allowedIps: '', deviceApprovalEnabled: false },
    // The list is edited as one text, an entry to a line; toRequest below turns it back into a
    // list.
    toValues: ({ allowedIps }) => ({ allowedIps: allowedIps.join('\n') }),
    schema: accessPolicyRequestSchema,
    toRequest: (values) => ({ ...values, allowedIps: entriesOf(values.allowedIps) }),
    submit: accessControl.save,
    success: 'Kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  // Compared with the entries as text, so a range that covers this address still leaves the add
  // button in view.
  const { currentIp } = policy;
  const addresses = form.field('allowedIps');
  // Read from the text as it stands now, so the check and the button below follow the typing and
  // not the stored policy.
  const entries = entriesOf(addresses.value);
  // One bad entry blocks saving, and the field names the bad ones ahead of its own error.
  const invalid = entries.filter((entry) => !isValidIpRule(entry));

  return (
    <FormScreen
      form={form}
      stayOpen
      canSave={invalid.length === 0}
      {...pullToRefresh(devices)}
      testID="access-control"
    >
      <Muted>
        Kurallar tüm şirketlerde ve web, masaüstü, mobilde geçerlidir. Organizasyon sahibi muaftır.
      </Muted>
      <Toggle label="Yalnız izinli IP adreslerinden erişilsin" {...form.field('ipRestrictionEnabled')} />
      <TextField
        label="İzinli IP / CIDR (satır başına bir)"
        multiline
        autoCapitalize="none"
        autoCorrect={false}
        hint={`Şu anki IP: ${currentIp}`}
        {...addresses}
        error={invalid.length > 0 ? `Geçersiz: ${invalid.join(', ')}` : addresses.error}
      />
      {!entries.includes(currentIp) && (
        <Button
          label="Şu anki IP’yi ekle"
          variant="secondary"
          onPress={() => addresses.onChange([addresses.value.trim(), currentIp].filter(Boolean).join('\n'))}
        />
      )}
      <Toggle label="Yeni cihazlar onaylanmadan erişemesin" {...form.field('deviceApprovalEnabled')} />
      <SectionTitle>Cihazlar</SectionTitle>
      <QueryView query={devices} empty={{ title: 'Kayıtlı cihaz yok.' }}>
        {(list) => list.map((device) => <DeviceCard key={device.id} device={device} />)}
      </QueryView>
    </FormScreen>
  );
}

const TONES = { PENDING: 'warning', APPROVED: 'success', REJECTED: 'error' } as const;

function DeviceCard({ device }: { device: TrustedDevice }) {
  // A pending device offers both decisions, an approved one only removal and a rejected one only
  // approval. Removal is the same 'reject' call under another label.
  const { id, userName, label, status, lastIp, lastSeenAt } = device;
  const { busy, run } = useAction();
  const decide = (decision: 'approve' | 'reject') => run('decide', () => accessControl.decide(id, decision));
  return (
    <RecordCard
      title={joinTexts(userName, label)}
      badge={<EnumBadge value={status} labels={TRUSTED_DEVICE_STATUS_LABELS} tones={TONES} />}
      lines={[joinTexts(lastIp && `IP ${lastIp}`, `Son: ${dateTime(lastSeenAt)}`)]}
      actions={[
        status !== 'APPROVED' && {
          label: 'Onayla',
          busy: busy !== null,
          onPress: () => decide('approve'),
        },
        status !== 'REJECTED' && {
          label: status === 'PENDING' ? 'Reddet' : 'Erişimi kaldır',
          destructive: status === 'PENDING',
          inSight: true,
          busy: busy !== null,
          onPress: () => decide('reject'),
        },
      ]}
    />
  );
}
