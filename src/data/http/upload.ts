/*
 * Posts one picked file with the current session's token and the stored tenant, and returns the
 * service's record of it. A 401 leads to one renewal and at most one repeat. Callers get an
 * UploadError with status 0 when the transfer was interrupted, and with the HTTP status when the
 * service refused.
 */
import { TENANT_HEADERS } from '@/domain';
import { currentSession, getUsableAccessToken, refreshSession } from '../session/session';
import { loadStoredTenant } from '../session/tenant-selection';
import { mobileEnv } from './env';
import { UploadError } from './errors';
import type { FilePart } from './file-part';
import { sendFile, type UploadAnswer, UploadInterrupted } from './multipart';

/** The service's record of a stored file. */
export type FileAsset = { id: string; originalName: string; mimeType?: string; sizeBytes?: number };

type UploadOptions = { onProgress?: (fraction: number) => void; signal?: AbortSignal };

/**
 * Null means that the renewal gave no session, as opposed to a service out of reach, which throws.
 */
async function renewedToken(): Promise<string | null> {
  const renewal = await refreshSession();
  if (renewal === 'unreachable') throw new UploadError(new UploadInterrupted(false).message, 0);
  return typeof renewal === 'object' ? renewal.accessToken : null;
}

/** Sends a file that the user picked; the answer's id goes into the record that it belongs to. */
export async function uploadPickedFile(file: FilePart, { onProgress, signal }: UploadOptions = {}) {
  if (file.size === 0) throw new UploadError('Bu dosya boş.', 422);
  // Taken before the first await, so that the check after a 401 notices any change of session
  // since the call began.
  const session = currentSession();
  const { organizationId, companyId } = await loadStoredTenant();

  const send = async (token: string | null): Promise<UploadAnswer> => {
    const headers: Record<string, string> = { 'X-Client-Platform': 'MOBILE' };
    if (token) headers.Authorization = `Bearer ${token}`;
    if (organizationId) headers[TENANT_HEADERS.ORGANIZATION_ID] = organizationId;
    if (companyId) headers[TENANT_HEADERS.COMPANY_ID] = companyId;
    try {
      return await sendFile({
        url: `${mobileEnv.apiUrl}/files`,
        headers,
        file,
        signal,
        onProgress: (loaded, total) => onProgress?.(loaded / total),
      });
    } catch (error) {
      throw error instanceof UploadInterrupted ? new UploadError(error.message, 0) : error;
    }
  };

  // If the renewal yields null as well, the request goes out without an Authorization header.
  let answer = await send((await getUsableAccessToken()) ?? (await renewedToken()));
  // Without a repeat, the 401 answer stays in `answer` and is thrown below as an UploadError.
  if (answer.status === 401) {
    const token = await renewedToken();
    // Another user may have signed in meanwhile.
    if (token && currentSession() === session) answer = await send(token);
  }
  const { status, body } = answer;
  // A 2xx status alone is not enough: a missing body also fails here, with the general message.
  if (status < 200 || status >= 300 || body?.success !== true) {
    throw new UploadError(body?.message || 'Dosya yüklenemedi.', status);
  }
  onProgress?.(1);
  return body.data as FileAsset;
}
