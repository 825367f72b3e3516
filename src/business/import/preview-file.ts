import { ApiRequestError, uploadPickedFile } from '@/data';
import type { PickedFile } from '@/devices/pick-files';

/** Uploads a file of records and has the service look into it; one that holds none ends here. */
export async function previewFile<Preview extends { totalRows: number }>(
  file: PickedFile,
  preview: (fileAssetId: string) => Promise<Preview>,
): Promise<Preview> {
  const { id } = await uploadPickedFile(file);
  const answer = await preview(id);
  if (answer.totalRows > 0) return answer;
  throw new ApiRequestError('Dosyada başlıktan başka satır yok.', 400, 'EMPTY_FILE');
}
