/*
 * Shows messages as tinted boxes in one of four tones. `Notice` is the plain box, `ClosableError`
 * sets a close button beside an error, and `MessageNotice` picks between them for the screen's
 * message.
 */
import type { ReactNode } from 'react';
import { useOtherCompany } from '@/data';
import { StyleSheet, Text, View } from '@/design-system';
import { IconButton } from '../buttons';
import { s, theme } from '../constants';
import { joinTexts } from '../format';
import { kitStyles } from '../styles';
import { clearMessage, type ScreenMessage } from './screen-message';

export type NoticeTone = 'info' | 'warning' | 'error' | 'success';

type NoticeProps = { tone?: NoticeTone; children: ReactNode };

/**
 * The prefix puts the tone into words, so it doesn't hang on colour alone.
 */
const TONES: Record<NoticeTone, { background: string; color: string; prefix: string }> = {
  info: { background: theme.infoBg, color: theme.info, prefix: 'Bilgi' },
  warning: { background: theme.warningBg, color: theme.warningStrong, prefix: 'Uyarı' },
  error: { background: theme.errorBg, color: theme.errorStrong, prefix: 'Hata' },
  success: { background: theme.successBg, color: theme.successStrong, prefix: 'Başarılı' },
};

/**
 * An error has the role `alert`, so that screen readers announce it; other tones get no role here.
 * The children are nested in a `Text`, so they should be text or inline content.
 */
export function Notice({ tone = 'info', children }: NoticeProps) {
  const { background, color, prefix } = TONES[tone];
  return (
    <View
      role={tone === 'error' ? 'alert' : undefined}
      style={[kitStyles.notice, { backgroundColor: background }]}
    >
      <Text style={[kitStyles.noticeText, { color }]}>
        <Text style={{ fontWeight: 700 }}>{`${prefix}: `}</Text>
        {children}
      </Text>
    </View>
  );
}

type ClosableErrorProps = { children: string; onClose: () => void };

/** A failure that stays until the next action or until the user closes it. */
export function ClosableError({ children, onClose }: ClosableErrorProps) {
  // The flexible wrapper gives the notice the width that the button leaves.
  return (
    <View style={[kitStyles.row, styles.closable]}>
      <View style={kitStyles.flex}>
        <Notice tone="error">{children}</Notice>
      </View>
      <IconButton label="Mesajı gizle" glyph="✕" onPress={onClose} />
    </View>
  );
}

/** How the user's last action ended. */
export function MessageNotice({ tone, companyId, text: said }: Omit<ScreenMessage, 'toldAt'>) {
  // What `useOtherCompany` gives for the message's company is placed before the text.
  const text = joinTexts(useOtherCompany()(companyId), said);
  // Closing clears the shared screen message, not a state of this component. A success has no
  // close button and gets the role `status`, which is announced less urgently than an alert.
  if (tone === 'error') return <ClosableError onClose={clearMessage}>{text}</ClosableError>;
  return (
    <View role="status">
      <Notice tone="success">{text}</Notice>
    </View>
  );
}

/**
 * The negative margin moves the close button outwards by `s.sm`.
 */
const styles = StyleSheet.create({ closable: { marginRight: -s.sm } });
