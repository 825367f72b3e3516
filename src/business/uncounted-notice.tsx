import { View } from '@/design-system';
import { kitStyles, Notice, TextButton } from '@/ui';

type UncountedNoticeProps = { text: string; onSeen: () => void; onRetry?: () => void };

/** Names what was scanned or typed and doesn't count, until the user has seen it. */
export const UncountedNotice = ({ text, onSeen, onRetry }: UncountedNoticeProps) => (
  <>
    <Notice tone="error">{text}</Notice>
    <View style={kitStyles.wrapRow}>
      {onRetry && <TextButton label="Yeniden ara" onPress={onRetry} />}
      <TextButton label="Gördüm, listeyi kaldır" onPress={onSeen} />
    </View>
  </>
);
