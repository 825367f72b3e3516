/*
 * Decides which picked files may be kept with a product: the type is checked first, then the size,
 * and the answer is a message for the user or null.
 */
import { typesOf } from '@/devices/file-types';
import type { PickedFile } from '@/devices/pick-files';

export const DOCUMENTS = ['pdf', 'xlsx', 'docx', 'csv'] as const;

const ALLOWED_MIME_TYPES = ['image/png', 'image/jpeg', 'image/webp', ...typesOf(DOCUMENTS)];

const MAX_FILE_BYTES = 20 * 1024 * 1024;

export const isImage = (mimeType: string) => mimeType.startsWith('image/');

/** What is wrong with a file that is to be kept with a product. */
export function validatePickedFile({ name, mimeType, size = 0 }: PickedFile): string | null {
  if (!ALLOWED_MIME_TYPES.includes(mimeType)) {
    return `"${name}" desteklenmeyen bir dosya türünde (${mimeType || 'bilinmiyor'}). İzin verilen: PNG, JPEG, WEBP, PDF, XLSX, DOCX, CSV.`;
  }
  // Exactly 20 MB (20971520 bytes) passes, one byte more doesn't. A missing size counts as 0.
  return size > MAX_FILE_BYTES ? `"${name}" 20 MB sınırını aşıyor.` : null;
}
