/*
 * Shows a sheet for as long as the conflict has a message, with one button for keeping the user's
 * changes and one for dropping them, and a notice once they have been merged. The conflict's state
 * belongs to the caller; only the progress and the error of the choice are held here, through
 * `useAction`.
 */
import { Button, Text } from '@/design-system';
import { BottomSheet } from './bottom-sheet';
import { MAX_FONT_SCALE } from './constants';
import { Notice } from './notice';
import { kit } from './styles';
import { useAction } from './use-action';
import type { VersionConflictState } from './use-versioned-form';

export type VersionConflictProps = {
  conflict: VersionConflictState;
  /** Where a screen has its own words for the same thing. */
  texts?: Partial<typeof defaultTexts>;
};

const defaultTexts = {
  /** In place of what the service says. */
  message: '',
  keep: 'Değişikliklerimi güncel sürüme uygula',
  drop: 'Sunucudaki güncel hali yükle',
  /** What dropping the changes means. */
  loss: 'Güncel hali yüklerseniz yaptığınız değişiklikler silinir.',
  merged: 'Güncel sürüm alındı; değişiklikleriniz korunarak tekrar kaydedebilirsiniz.',
  failed: 'Güncel kayıt alınamadı.',
};

/** Lets the user choose what becomes of their changes when somebody else has saved the record first. */
export function VersionConflict({ conflict, texts }: VersionConflictProps) {
  // Texts are replaced one by one, so a screen may give just `loss`. A key that is present but
  // undefined replaces its default too.
  const { message, keep, drop, loss, merged, failed } = { ...defaultTexts, ...texts };
  const { busy, error, run } = useAction();
  // The choice doubles as the action's name: `busy` then tells which button shows the spinner,
  // while any running action disables both.
  const settle = (changes: 'keep' | 'drop') =>
    run(changes, () => conflict.resolve(changes), { fallback: failed });

  // The notice stands outside the sheet because it must be readable when `message` is null and the
  // sheet is hidden.
  return (
    <>
      {conflict.merged && <Notice>{merged}</Notice>}
      <BottomSheet
        visible={conflict.message !== null}
        title="Kayıt bu arada değişti"
        onClose={conflict.close}
        error={error}
        footer={
          <>
            <Button
              label={keep}
              loading={busy === 'keep'}
              disabled={busy !== null}
              onPress={() => settle('keep')}
            />
            <Button
              label={drop}
              variant="secondary"
              loading={busy === 'drop'}
              disabled={busy !== null}
              onPress={() => settle('drop')}
            />
          </>
        }
      >
        <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={kit.strong}>
          {message || conflict.message}
        </Text>
        <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={kit.body}>
          Değişikliklerinizi uygularsanız yalnızca sizin değiştirdiğiniz alanlar güncel kayda yazılır. {loss}
        </Text>
      </BottomSheet>
    </>
  );
}
