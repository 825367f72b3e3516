import { Button, Text } from '@/design-system';
import { BottomSheet } from '../feedback/bottom-sheet';
import { Notice } from '../feedback/notice';
import { useLocalAction } from '../feedback/use-action';
import { kitStyles } from '../styles';

export type VersionConflictState = {
  /** Why the save was refused; null while there is no conflict. */
  message: string | null;
  /** Whether nobody can change the record any more, as it was deleted or posted. */
  isOver: boolean;
  /** What the last conflict ended with: the user's changes on the fresh record, or all of the form as a new one. */
  outcome: 'merged' | 'copied' | null;
  /** Takes the fresh record, with the user's changes or without them. */
  resolve: (winner: 'mine' | 'theirs') => Promise<void>;
  /** Lets the next save make a new record; missing where the form only edits. */
  copy?: () => void;
  close: () => void;
};

export type VersionConflictProps = {
  conflict: VersionConflictState;
  /** Where a screen has its own words for the same thing. */
  texts?: Partial<typeof defaultTexts>;
};

const defaultTexts = {
  /** In place of what the service says. */
  message: '',
  mine: 'Değişikliklerimi güncel sürüme uygula',
  theirs: 'Sunucudaki güncel hali yükle',
  /** What dropping the changes means. */
  loss: 'Güncel hali yüklerseniz yaptığınız değişiklikler silinir.',
  merged: 'Güncel sürüm alındı; değişiklikleriniz korunarak tekrar kaydedebilirsiniz.',
  copied: 'Kaydettiğinizde girdiklerinizle yeni bir kayıt oluşur.',
  failed: 'Güncel kayıt alınamadı.',
};

/** Lets the user choose what becomes of their changes when somebody else has saved or ended the record first. */
export function VersionConflict({ conflict, texts }: VersionConflictProps) {
  const allTexts = { ...defaultTexts, ...texts };
  const { outcome, isOver } = conflict;
  return (
    <>
      {outcome && <Notice>{allTexts[outcome]}</Notice>}
      {isOver ? <EndedSheet conflict={conflict} /> : <ChangedSheet conflict={conflict} texts={allTexts} />}
    </>
  );
}

function ChangedSheet({ conflict, texts }: Required<VersionConflictProps>) {
  const { message, mine, theirs, loss, failed } = { ...defaultTexts, ...texts };
  const { busy, error, run } = useLocalAction();
  const settle = (winner: 'mine' | 'theirs') =>
    run(winner, () => conflict.resolve(winner), { fallback: failed });
  return (
    <BottomSheet
      visible={conflict.message !== null}
      title="Kayıt bu arada değişti"
      onClose={conflict.close}
      error={error}
      footer={
        <>
          <Button
            label={mine}
            loading={busy === 'mine'}
            disabled={busy !== null}
            onPress={() => settle('mine')}
          />
          <Button
            label={theirs}
            variant="secondary"
            loading={busy === 'theirs'}
            disabled={busy !== null}
            onPress={() => settle('theirs')}
          />
        </>
      }
    >
      <Text style={kitStyles.strong}>{message || conflict.message}</Text>
      <Text style={kitStyles.body}>
        Değişikliklerinizi uygularsanız yalnızca sizin değiştirdiğiniz alanlar güncel kayda yazılır. {loss}
      </Text>
    </BottomSheet>
  );
}

function EndedSheet({ conflict: { message, copy, close } }: Pick<VersionConflictProps, 'conflict'>) {
  return (
    <BottomSheet
      visible
      title="Kayıt artık değiştirilemiyor"
      onClose={close}
      footer={copy && <Button label="Yeni kayıt yap" onPress={copy} />}
    >
      <Text style={kitStyles.strong}>{message}</Text>
      <Text style={kitStyles.body}>
        {copy
          ? 'Girdikleriniz duruyor; onlarla yeni bir kayıt yapabilirsiniz.'
          : 'Girdikleriniz siz çıkana kadar formda duruyor.'}
      </Text>
    </BottomSheet>
  );
}
