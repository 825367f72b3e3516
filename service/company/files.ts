/*
 * Takes uploaded files into the company's records and hands them out through addresses that
 * expire. A signed-in member asks for an address, which stores the file as a download of the
 * service; whoever has that address can then open it without signing in.
 */
import { FileAnswer } from '../http';
import type { RequestContext } from '../request';
import { allowAnyone, get, post, requireMember } from '../route';
import { notFound } from '../store';

export type FileContent = { name: string; mimeType: string; bytes: Uint8Array<ArrayBuffer> };

const openMs = 10 * 60 * 1000;

/** An address that opens the file for a while without any headers. */
export function downloadUrl({ service, origin }: RequestContext, file: FileContent): string {
  // Each call creates a new download with its own id and its own ten minutes.
  const { id } = service.downloads.create(file);
  return `${origin}/api/v1/downloads/${id}`;
}

export const fileRoutes = [
  post('files', requireMember(), ({ records, file }) => {
    const { id, name, mimeType, bytes } = records.files.create(file());
    return { id, originalName: name, mimeType, sizeBytes: bytes.length };
  }),
  get('files/:id/download-url', requireMember(), (context) => ({
    url: downloadUrl(context, context.records.files.get(context.param('id'))),
  })),
  get('downloads/:id', allowAnyone, ({ service, param }) => {
    const download = service.downloads.get(param('id'));
    // Counted from when the address was made: one created at 12:00:00 still opens at 12:10:00 and
    // is answered as not found after that.
    if (Date.parse(download.createdAt) + openMs < Date.now()) throw notFound();
    return new FileAnswer(download);
  }),
];
