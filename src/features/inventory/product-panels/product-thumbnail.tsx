import ImageOff from 'lucide-react-native/icons/image-off';
import { memo, useState } from 'react';
import { useQuery } from '@/data';
import { StyleSheet, View } from '@/design-system';
import { StoredImage } from '@/devices/stored-image';
import { theme } from '@/ui';
import { thumbnailUrl } from './thumbnail-url';

type ProductThumbnailProps = {
  /** The stored image, or nothing for a product without one. */
  fileAssetId?: string | null;
  size?: number;
  /** The name that the image is read out by. */
  label: string;
};

/** A product's main image, or any stored image, as a small square. */
export const ProductThumbnail = memo(function ProductThumbnail({
  fileAssetId,
  size = 56,
  label,
}: ProductThumbnailProps) {
  const [shownId, setShownId] = useState<string>();
  const [brokenUrl, setBrokenUrl] = useState<string>();
  // Each address is a new one, and what is shown already would be loaded again with it.
  const { data } = useQuery(fileAssetId ? thumbnailUrl(fileAssetId) : null, {
    enabled: fileAssetId !== shownId,
  });
  const square = [styles.square, { height: size, width: size }];

  if (!fileAssetId || !data || data.url === brokenUrl) {
    return (
      <View accessible role="img" aria-label={`${label} için görsel yok`} style={square}>
        <ImageOff size={0.4 * size} color={theme.textDisabled} />
      </View>
    );
  }
  return (
    <StoredImage
      fileAssetId={fileAssetId}
      url={data.url}
      label={`${label} ana görseli`}
      onLoad={() => setShownId(fileAssetId)}
      onError={() => setBrokenUrl(data.url)}
      style={square}
    />
  );
});

const styles = StyleSheet.create({
  square: {
    alignItems: 'center',
    borderColor: theme.border,
    borderRadius: 8,
    borderWidth: StyleSheet.hairlineWidth,
    justifyContent: 'center',
    overflow: 'hidden',
  },
});
