import { Image, type ImageProps } from 'expo-image';

type StoredImageProps = Pick<ImageProps, 'contentFit' | 'onError' | 'onLoad' | 'style'> & {
  /** The id of the stored file. */
  fileAssetId: string;
  /** Where it can be read for now. */
  url: string;
  /** What it is read out by. */
  label: string;
};

/** An image of the service, kept on the device by its file's id: each time its address is another one. */
export const StoredImage = ({ fileAssetId, url, label, ...props }: StoredImageProps) => (
  <Image accessible accessibilityLabel={label} source={{ uri: url, cacheKey: fileAssetId }} {...props} />
);

/** Where the device keeps the image, if it does. */
export async function addressOnDevice(fileAssetId: string): Promise<string | null> {
  const path = await Image.getCachePathAsync(fileAssetId);
  return path ? `file://${path}` : null;
}
