/*
 * Shows the three forms with which a user turns two-factor sign-in on, renews the recovery codes
 * or turns it off again. Each form builds its own `useForm` around one call of `ownAccountApi` and
 * hands it to `FormFooter`, which runs the save and passes a successful answer on. Switching on
 * and renewing give the fresh recovery codes to the parent through `onCodes`, while switching off
 * only reports that it is done. The forms keep nothing but what is typed; the set-up data comes in
 * ready-made from the parent.
 */
import { type ButtonProps, Image, Linking, StyleSheet, Text, View } from '@/design-system';
import { shareText } from '@/devices/share';
import type {
  DisableTwoFactorRequest,
  EnableTwoFactorRequest,
  RegenerateRecoveryCodesRequest,
} from '@/domain';
import {
  Button,
  CodeField,
  type Form,
  kitStyles,
  Muted,
  Notice,
  s,
  TextField,
  type TextFieldProps,
  theme,
  useForm,
} from '@/ui';
import { uncheckedSchema } from './account-api';
import { ownAccountApi, type TwoFactorSetup } from './own-account-api';

/**
 * The codes go straight up to the parent, which has to show them: the forms neither draw nor keep
 * them.
 */
type CodesProps = { onCodes: (recoveryCodes: readonly string[]) => void; onCancel: () => void };

const options = { fallback: 'İşlem tamamlanamadı.' };

/** Leads through the set-up of an authenticator app; its first code proves that it works. */
export function EnableTwoFactor({ setup, onCodes, onCancel }: CodesProps & { setup: TwoFactorSetup }) {
  // `submit` gets the API function without its object, here and in the two forms below, so these
  // functions must not rely on `this`.
  const form = useForm({
    ...options,
    initialValues: { code: '' },
    schema: uncheckedSchema<EnableTwoFactorRequest>(),
    submit: ownAccountApi.enableTwoFactor,
  });
  // The key is drawn in groups of four, so "ABCDEFGHIJ" reads "ABCD EFGH IJ", while a long press
  // shares it without the gaps. A link that no app opens, or a share that fails, is passed over
  // silently, as the QR code and the key still offer a way. The code field's `onChange` must stand
  // after the spread to replace the form's own: it drops non-digits before it cuts, so "12 34 567"
  // becomes "123456". The button stays disabled until there are exactly 6 digits.
  return (
    <>
      <Muted>1. Doğrulayıcı uygulamada yeni hesap ekleyin; bu telefondaysa aşağıdaki düğme yeterli.</Muted>
      <Button
        label="Doğrulayıcı uygulamada aç"
        variant="secondary"
        onPress={() => Linking.openURL(setup.otpauthUrl).catch(() => {})}
      />
      <Muted>2. Başka bir cihazdaysa QR kodu okutun ya da anahtarı elle girin.</Muted>
      <View style={[kitStyles.row, styles.keys]}>
        <Image source={{ uri: setup.qrDataUrl }} aria-label="İki adımlı giriş QR kodu" style={styles.qr} />
        <Text
          selectable
          onLongPress={() => shareText(setup.secret).catch(() => {})}
          style={[kitStyles.body, styles.key]}
        >
          {setup.secret.match(/.{1,4}/g)?.join(' ')}
        </Text>
      </View>
      <Muted>3. Uygulamanın gösterdiği 6 haneli kodu yazın.</Muted>
      <TextField
        label="Doğrulama kodu"
        autoComplete="one-time-code"
        keyboardType="number-pad"
        placeholder="000000"
        {...form.field('code')}
        onChange={(text) => form.setValues({ code: text.replace(/\D/g, '').slice(0, 6) })}
      />
      <FormFooter
        form={form}
        label="Etkinleştir"
        disabled={form.values.code.length !== 6}
        onSaved={({ recoveryCodes }) => onCodes(recoveryCodes)}
        onCancel={onCancel}
      />
    </>
  );
}

/**
 * No length is demanded before saving, unlike in the set-up, because the field takes codes of
 * different lengths.
 */
export function RenewRecoveryCodes({ onCodes, onCancel }: CodesProps) {
  const form = useForm({
    ...options,
    initialValues: { code: '' },
    schema: uncheckedSchema<RegenerateRecoveryCodesRequest>(),
    submit: ownAccountApi.renewRecoveryCodes,
  });
  return (
    <>
      <Muted>Eski kurtarma kodları geçersiz olur. Onaylamak için doğrulama kodunu girin.</Muted>
      <AnyCodeField label="Doğrulama kodu" {...form.field('code')} />
      <FormFooter
        form={form}
        label="Yeni kodlar üret"
        onSaved={({ recoveryCodes }) => onCodes(recoveryCodes)}
        onCancel={onCancel}
      />
    </>
  );
}

/**
 * `onDone` serves both the save and the cancel button, so the parent can't take the call as proof
 * that two-factor sign-in is now off.
 */
export function DisableTwoFactor({ onDone }: { onDone: () => void }) {
  const form = useForm({
    ...options,
    initialValues: { password: '', code: '' },
    schema: uncheckedSchema<DisableTwoFactorRequest>(),
    submit: ownAccountApi.disableTwoFactor,
  });
  return (
    <>
      <Muted>Kapatınca girişte yalnızca şifre istenir. Onaylamak için şifrenizi ve kodu girin.</Muted>
      <TextField
        label="Şifre"
        autoCapitalize="none"
        autoComplete="current-password"
        secureTextEntry
        {...form.field('password')}
      />
      <AnyCodeField label="Doğrulama ya da kurtarma kodu" {...form.field('code')} />
      <FormFooter
        form={form}
        label="İki adımlı girişi kapat"
        variant="danger"
        onSaved={onDone}
        onCancel={onDone}
      />
    </>
  );
}

/** Takes the authenticator's code and recovery codes, which have two groups of five. */
function AnyCodeField({ onChange, ...field }: TextFieldProps) {
  // Trimming comes before the cut, so that a pasted leading space doesn't use up one of the 11
  // places: two groups of five and the character between them. Letters must pass here, as recovery
  // codes may hold them. The placeholder stands before the spread and can be replaced by the
  // caller; `onChange` stands after it and can't.
  return (
    <CodeField placeholder="000000" {...field} onChange={(text) => onChange?.(text.trim().slice(0, 11))} />
  );
}

/**
 * `Saved` ties what the form's save answers to what `onSaved` takes. Only three members of the
 * form are asked for, so forms with different fields all fit.
 */
type FormFooterProps<Saved> = Pick<ButtonProps, 'label' | 'variant' | 'disabled'> & {
  form: Pick<Form<object, Saved>, 'busy' | 'error' | 'save'>;
  onSaved: (saved: Saved) => void;
  onCancel: () => void;
};

function FormFooter<Saved>({ form, onSaved, onCancel, ...action }: FormFooterProps<Saved>) {
  const save = async () => {
    // The result comes wrapped in an object, so a save that succeeds with an empty result still
    // counts as one. Without an answer nothing is passed on, and the form stays open with its
    // error above the buttons.
    const answer = await form.save();
    if (answer) onSaved(answer.saved);
  };
  return (
    <>
      {form.error && <Notice tone="error">{form.error}</Notice>}
      <View style={kitStyles.row}>
        <Button label="Vazgeç" variant="secondary" onPress={onCancel} />
        <View style={kitStyles.flex}>
          <Button {...action} loading={form.busy} onPress={save} />
        </View>
      </View>
    </>
  );
}

/**
 * One number for both sides keeps the code square.
 */
const QR_SIZE = 140;

const styles = StyleSheet.create({
  keys: { gap: s.md },
  qr: { backgroundColor: theme.surface, height: QR_SIZE, width: QR_SIZE },
  key: {
    borderColor: theme.borderStrong,
    borderRadius: 12,
    borderStyle: 'dashed',
    borderWidth: 1,
    flex: 1,
    fontFamily: 'monospace',
    padding: s.md,
  },
});
