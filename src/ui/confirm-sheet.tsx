import { type ReactNode, useState } from 'react';
import { Button, Text } from '@/design-system';
import { BottomSheet } from './bottom-sheet';
import { MAX_FONT_SCALE } from './constants';
import { kit } from './styles';
import { TextField } from './text-field';

export type ConfirmSheetProps = {
  visible: boolean;
  /** As a rule a question. */
  title: string;
  description?: ReactNode;
  confirmLabel: string;
  destructive?: boolean;
  /** False while something stands in the way. */
  canConfirm?: boolean;
  /** Whether the confirmed action runs. */
  loading?: boolean;
  /** Why the last attempt failed. */
  error?: string | null;
  /** Asks for a reason under this label. */
  reasonLabel?: string;
  /** With 0 the user may leave the reason out. */
  reasonMinLength?: number;
  onCancel: () => void;
  /** Receives the reason, or the empty text when none is asked. */
  onConfirm: (reason: string) => void;
};

export function ConfirmSheet({
  visible,
  title,
  description,
  confirmLabel,
  destructive = false,
  canConfirm = true,
  loading = false,
  error,
  reasonLabel,
  reasonMinLength = 5,
  onCancel,
  onConfirm,
}: ConfirmSheetProps) {
  const [text, setText] = useState('');
  if (!visible && text !== '') setText('');

  const reason = text.trim();
  const lacksReason = Boolean(reasonLabel) && reason.length < reasonMinLength;
  return (
    <BottomSheet
      visible={visible}
      title={title}
      onClose={onCancel}
      error={error}
      footer={
        <>
          <Button
            label={confirmLabel}
            variant={destructive ? 'danger' : 'primary'}
            loading={loading}
            disabled={lacksReason || !canConfirm}
            onPress={() => onConfirm(reason)}
          />
          <Button label="Vazgeç" variant="secondary" disabled={loading} onPress={onCancel} />
        </>
      }
    >
      {typeof description === 'string' ? (
        <Text style={kit.body} maxFontSizeMultiplier={MAX_FONT_SCALE}>
          {description}
        </Text>
      ) : (
        description
      )}
      {reasonLabel ? (
        <TextField
          label={reasonLabel}
          required={reasonMinLength > 0}
          multiline
          maxLength={500}
          hint={lacksReason ? `En az ${reasonMinLength} karakter girin.` : undefined}
          value={text}
          onChangeText={setText}
        />
      ) : null}
    </BottomSheet>
  );
}
