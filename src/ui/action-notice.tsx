import { createContext, useEffect } from 'react';
import { AccessibilityInfo, StyleSheet, View } from '@/design-system';
import { s } from './constants';
import { IconButton } from './icon-button';
import { Notice } from './notice';
import { kit } from './styles';
import type { ActionState } from './use-action';

/** How the last action ended, and the means to take that away. */
export type ActionOutcome = Pick<ActionState, 'error' | 'message' | 'setError' | 'setMessage'>;

/** Lets a sheet tell on the screen below what it has done, since it closes with its success. */
export const ScreenMessageContext = createContext<(message: string) => void>(() => {});

const SUCCESS_VISIBLE_MS = 6000;

/** A failure stays until the next action or until the user closes it. */
export function ActionNotice({ action }: { action: ActionOutcome }) {
  const { error, message, setError, setMessage } = action;

  useEffect(() => {
    if (!message) return;
    AccessibilityInfo.announceForAccessibility(message);
    const timer = setTimeout(() => setMessage(null), SUCCESS_VISIBLE_MS);
    return () => clearTimeout(timer);
  }, [message, setMessage]);

  if (error) {
    return (
      <View style={[kit.row, styles.closable]}>
        <View style={kit.flex}>
          <Notice tone="error">{error}</Notice>
        </View>
        <IconButton label="Mesajı gizle" glyph="✕" onPress={() => setError(null)} />
      </View>
    );
  }
  if (!message) return null;
  return (
    <View role="status">
      <Notice tone="success">{message}</Notice>
    </View>
  );
}

const styles = StyleSheet.create({ closable: { marginRight: -s.sm } });
