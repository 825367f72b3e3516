/*
 * Lists the notification sounds and, below them, silence as a choice of its own. It holds no
 * state: the caller passes the choice in and stores what onChange reports. A press on a row plays
 * the sound and chooses it, while the button beside it only plays.
 */
import Bell from 'lucide-react-native/icons/bell';
import BellOff from 'lucide-react-native/icons/bell-off';
import Play from 'lucide-react-native/icons/play';
import { Pressable, StyleSheet, View } from '@/design-system';
import { previewNotificationSound } from '@/devices/notification-sound';
import { DEFAULT_NOTIFICATION_SOUND, NOTIFICATION_SOUNDS, type NotificationSoundKey } from '@/domain';
import { kitStyles, ListGroup, ListItem, MIN_TOUCH, s, theme } from '@/ui';

/**
 * Silence is no entry of NOTIFICATION_SOUNDS, so it is added to the type here and gets its own
 * row.
 */
type Choice = NotificationSoundKey | 'off';

/**
 * An undefined value shows the default sound as chosen; 'off' is a value of its own and doesn't
 * fall back.
 */
type NotificationSoundListProps = { value: Choice | undefined; onChange: (choice: Choice) => void };

/** Lets the user hear the sounds and choose one. */
export function NotificationSoundList({
  value = DEFAULT_NOTIFICATION_SOUND,
  onChange,
}: NotificationSoundListProps) {
  return (
    <ListGroup>
      {NOTIFICATION_SOUNDS.map(({ key, label, description }) => (
        <View key={key} style={styles.row}>
          <View style={kitStyles.flex}>
            <ListItem
              icon={Bell}
              tone={key === value ? 'blue' : 'slate'}
              title={label}
              subtitle={description}
              selected={key === value}
              onPress={() => {
                // The user hears the choice at once, without waiting for the caller to store it.
                previewNotificationSound(key);
                onChange(key);
              }}
            />
          </View>
          <Pressable
            role="button"
            aria-label={`${label} sesini dinle`}
            hitSlop={8}
            onPress={() => previewNotificationSound(key)}
            style={({ pressed }) => [styles.play, pressed && { opacity: 0.7 }]}
          >
            <Play size={20} color={theme.textSecondary} />
          </Pressable>
        </View>
      ))}
      <View style={styles.silence}>
        <ListItem
          icon={BellOff}
          title="Sessiz"
          subtitle="Bildirimler ses çalmadan gelir."
          selected={value === 'off'}
          onPress={() => onChange('off')}
        />
      </View>
    </ListGroup>
  );
}

/**
 * The play button takes MIN_TOUCH and a margin of s.sm, and the silent row keeps the same width
 * free.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row' },
  play: {
    alignItems: 'center',
    height: MIN_TOUCH,
    justifyContent: 'center',
    marginRight: s.sm,
    width: MIN_TOUCH,
  },
  // Its check mark stands below those of the sounds.
  silence: { marginRight: MIN_TOUCH + s.sm },
});
