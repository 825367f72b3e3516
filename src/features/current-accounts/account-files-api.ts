import { ACCOUNT_KEYS, apiClient, apiPath, createQueries } from '@/data';
import type { AttachCurrentAccountFileRequest } from '@/domain';

/** A stored file that has been put to an account. */
export type AccountFile = {
  id: string;
  /** The stored file itself. */
  fileAssetId: string;
  originalName: string;
  sizeBytes: number;
  uploadedByName: string;
  createdAt: string;
  archivedAt?: string | null;
};

export const ACCOUNT_FILE_KEYS = `${ACCOUNT_KEYS}files:`;

export const accountFiles = {
  list: (accountId: string) =>
    createQueries(ACCOUNT_FILE_KEYS).get<AccountFile[]>(apiPath`current-accounts/${accountId}/files`),
  attach: (accountId: string, body: AttachCurrentAccountFileRequest) =>
    apiClient.post(apiPath`current-accounts/${accountId}/files`, body),
  archive: (accountId: string, id: string) =>
    apiClient.patch(apiPath`current-accounts/${accountId}/files/${id}/archive`, {}),
  unarchive: (accountId: string, id: string) =>
    apiClient.patch(apiPath`current-accounts/${accountId}/files/${id}/unarchive`, {}),
  remove: (accountId: string, id: string) =>
    apiClient.delete(apiPath`current-accounts/${accountId}/files/${id}`),
};
