/*
 * Draws a message in a coloured box. The tone picks the background, the text colour and the
 * opening word from one table, so callers pass only a tone and the content.
 */
import type { ReactNode } from 'react';
import { Text, View } from '@/design-system';
import { MAX_FONT_SCALE, theme } from './constants';
import { kit } from './styles';

export type NoticeTone = 'info' | 'warning' | 'error' | 'success';

export type NoticeProps = { tone?: NoticeTone; children: ReactNode };

/**
 * A new tone does not compile until it has its entry here. The prefix tells the tone in words, for
 * readers who can't tell the colours apart.
 */
const TONES: Record<NoticeTone, { background: string; color: string; prefix: string }> = {
  info: { background: theme.infoBg, color: theme.info, prefix: 'Bilgi' },
  warning: { background: theme.warningBg, color: theme.warningStrong, prefix: 'Uyarı' },
  error: { background: theme.errorBg, color: theme.errorStrong, prefix: 'Hata' },
  success: { background: theme.successBg, color: theme.successStrong, prefix: 'Başarılı' },
};

export function Notice({ tone = 'info', children }: NoticeProps) {
  const { background, color, prefix } = TONES[tone];
  // Only the error tone has the alert role, which screen readers announce when it appears.
  return (
    <View role={tone === 'error' ? 'alert' : undefined} style={[kit.notice, { backgroundColor: background }]}>
      <Text style={[kit.noticeText, { color }]} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        <Text style={{ fontWeight: 700 }}>{`${prefix}: `}</Text>
        {children}
      </Text>
    </View>
  );
}
