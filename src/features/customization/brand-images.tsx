import { useState } from 'react';
import { FileSources } from '@/business/files/file-sources';
import { brandImage, type FileAsset, uploadPickedFile } from '@/data';
import { type PickedFile, pickFromGallery } from '@/devices/pick-files';
import type { CompanyBranding } from '@/domain';
import { turkishLowerCase } from '@/lib';
import { Button, type LocalAction, Notice } from '@/ui';
import type { BrandingForm } from './branding-form';

export const LOGO_BACKGROUNDS = { light: 'Beyaz plaka', transparent: 'Şeffaf' } as const;

const MAX_BYTES = 2 * 1024 * 1024;

/** The images of a brand in its form, by the ids of their files. */
export function useBrandImages(
  { logoFileId, logoUrl, iconFileId, iconUrl }: CompanyBranding,
  { values, setValues }: Pick<BrandingForm, 'values' | 'setValues'>,
) {
  /** Where one that has just been picked lies on the device. */
  const [picked, setPicked] = useState<Readonly<Record<string, string>>>({});
  return {
    /** An image as it can be seen now. */
    imageOf(name: ImageName) {
      const fileId = values[name];
      const stored = (fileId === logoFileId && logoUrl) || (fileId === iconFileId && iconUrl);
      return brandImage(fileId, stored || picked[fileId ?? '']);
    },
    /** Binds the buttons of an image. */
    field: (name: ImageName) => ({
      value: values[name] ?? null,
      onChange(file: FileAsset | null, source?: PickedFile) {
        if (file && source) setPicked((last) => ({ ...last, [file.id]: source.uri }));
        setValues({ [name]: file?.id ?? null });
      },
    }),
  };
}

type ImageName = 'logoFileId' | 'iconFileId';

type BrandImageButtonsProps = {
  /** What messages call the image, such as "Logo". */
  noun: string;
  pickLabel: string;
  removeLabel: string;
  /** Tells the removal of one image from that of another, for those who listen. */
  name?: string;
  /** The id of its file. */
  value: string | null;
  /** Receives the stored file with the one on the device that it was made of; null when the user removes it. */
  onChange: (file: FileAsset | null, picked?: PickedFile) => void;
  /** The upload, from `useLocalAction`. While its `busy` isn't null, the form can't be saved. */
  upload: LocalAction;
};

/** Picks an image of the brand, which is stored at once and shown to others when its form is saved. */
export function BrandImageButtons({
  noun,
  pickLabel,
  removeLabel,
  name,
  value,
  onChange,
  upload,
}: BrandImageButtonsProps) {
  const store = async ([image]: readonly PickedFile[]) => {
    if (!image) return;
    if (!['image/png', 'image/jpeg'].includes(image.mimeType))
      return upload.setError(`${noun} PNG veya JPEG olmalıdır.`);
    if (image.size !== undefined && image.size > MAX_BYTES)
      return upload.setError(`${noun} en fazla 2 MB olabilir.`);
    const stored = await upload.run(pickLabel, () => uploadPickedFile(image), {
      fallback: `${noun} yüklenemedi.`,
    });
    if (stored) onChange(stored, image);
  };
  return (
    <>
      {upload.error && <Notice tone="error">{upload.error}</Notice>}
      <FileSources
        sources={[{ label: pickLabel, pick: pickFromGallery }]}
        disabled={upload.busy !== null}
        onPick={store}
      />
      {value && (
        <Button
          label={removeLabel}
          aria-label={name ? `${name} ${turkishLowerCase(removeLabel)}` : removeLabel}
          variant="secondary"
          disabled={upload.busy !== null}
          onPress={() => onChange(null)}
        />
      )}
    </>
  );
}
