/*
 * Reads and changes the files put to one account, through paths below that account. Reading and
 * writing are set up with the same `finance:accounts:files:` prefix, so the two have to be changed
 * together.
 */
import { apiPath, createQueries, createWrites } from '@/data';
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
  archivedAt?: string;
};

const { post, patch, remove } = createWrites('finance:accounts:files:');
export const accountFiles = {
  list: (accountId: string) =>
    createQueries('finance:accounts:files:').get<AccountFile[]>(apiPath`current-accounts/${accountId}/files`),
  attach: (accountId: string, body: AttachCurrentAccountFileRequest) =>
    post(apiPath`current-accounts/${accountId}/files`, body, { about: null }),
  // The body is empty because the path already names the file and what happens to it; `unarchive`
  // works the same way.
  archive: (accountId: string, id: string) =>
    patch(apiPath`current-accounts/${accountId}/files/${id}/archive`, {}),
  unarchive: (accountId: string, id: string) =>
    patch(apiPath`current-accounts/${accountId}/files/${id}/unarchive`, {}),
  remove: (accountId: string, id: string) => remove(apiPath`current-accounts/${accountId}/files/${id}`),
};
