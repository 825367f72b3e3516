import { authenticateAsync, hasHardwareAsync } from 'expo-local-authentication';

export const hasBiometrics = (): Promise<boolean> => hasHardwareAsync().catch(() => false);

type Options = {
  /** Takes the phone's own PIN or pattern as well. */
  orPasscode?: boolean;
};

/** Has the phone check its holder's finger or face, under the given text. */
export async function confirmHolder(
  promptMessage: string,
  { orPasscode = false }: Options = {},
): Promise<boolean> {
  const options = { promptMessage, cancelLabel: 'Vazgeç', disableDeviceFallback: !orPasscode };
  return authenticateAsync(options).then(
    ({ success }) => success,
    () => false,
  );
}
