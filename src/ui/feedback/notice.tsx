import { createContext, type ReactNode, useEffect } from 'react';
import { AccessibilityInfo, StyleSheet, Text, View } from '@/design-system';
import { IconButton } from '../buttons';
import { MAX_FONT_SCALE, s, theme } from '../constants';
import { kit } from '../styles';
import type { ActionState } from './use-action';

export type NoticeTone = 'info' | 'warning' | 'error' | 'success';

export type NoticeProps = { tone?: NoticeTone; children: ReactNode };

const TONES: Record<NoticeTone, { background: string; color: string; prefix: string }> = {
  info: { background: theme.infoBg, color: theme.info, prefix: 'Bilgi' },
  warning: { background: theme.warningBg, color: theme.warningStrong, prefix: 'Uyarı' },
  error: { background: theme.errorBg, color: theme.errorStrong, prefix: 'Hata' },
  success: { background: theme.successBg, color: theme.successStrong, prefix: 'Başarılı' },
};

export function Notice({ tone = 'info', children }: NoticeProps) {
  const { background, color, prefix } = TONES[tone];
  return (
    <View role={tone === 'error' ? 'alert' : undefined} style={[kit.notice, { backgroundColor: background }]}>
      <Text style={[kit.noticeText, { color }]} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        <Text style={{ fontWeight: 700 }}>{`${prefix}: `}</Text>
        {children}
      </Text>
    </View>
  );
}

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
