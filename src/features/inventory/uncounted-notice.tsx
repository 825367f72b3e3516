import { Notice, TextButton } from '@/ui';

type UncountedNoticeProps = { text: string; onSeen: () => void };

/** Names what was scanned or typed and doesn't count, until the user has seen it. */
export const UncountedNotice = ({ text, onSeen }: UncountedNoticeProps) => (
  <>
    <Notice tone="error">{text}</Notice>
    <TextButton label="Gördüm, listeyi kaldır" onPress={onSeen} />
  </>
);
