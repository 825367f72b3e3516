/*
 * Draws one stored image on a dark layer over the whole screen; a tap anywhere on it, or the
 * system's back request, calls onClose. It keeps no state, so the caller decides when it is
 * mounted and has to unmount it in onClose.
 */
import { Modal, Pressable, StyleSheet } from '@/design-system';
import { StoredImage } from '@/devices/stored-image';

type ImagePreviewProps = { name: string; fileAssetId: string; url: string; onClose: () => void };

/** An image over the whole screen, until it is tapped. */
export const ImagePreview = ({ name, onClose, ...image }: ImagePreviewProps) => (
  <Modal visible transparent animationType="fade" statusBarTranslucent onRequestClose={onClose}>
    <Pressable role="button" aria-label="Önizlemeyi kapat" onPress={onClose} style={styles.screen}>
      <StoredImage {...image} label={`${name} önizleme`} contentFit="contain" style={styles.image} />
    </Pressable>
  </Modal>
);

const styles = StyleSheet.create({
  screen: { backgroundColor: 'rgba(15,23,42,0.92)', flex: 1, justifyContent: 'center' },
  image: { height: '80%', width: '100%' },
});
