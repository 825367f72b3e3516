/*
 * Serves the notes and files of an account under its own path, leaving the common list, create,
 * update and delete work to resource. What is added here are the rules: which account a record
 * belongs to, who may read a note, who may reword it, and how a file is put away. A file record
 * points to an asset stored elsewhere and keeps no copy of its name or size.
 */
import type { z } from 'zod';
import {
  attachCurrentAccountFileRequestSchema,
  createCurrentAccountNoteRequestSchema,
  paginationQuerySchema,
  updateCurrentAccountNoteRequestSchema,
} from '@/domain';
import { forbidden } from '../http';
import { resource } from '../resource';
import { type MemberContext, patch, requireMember } from '../route';
import { notFound, now, type Stored } from '../store';
import { type AccountRecord, accountOf, isOfAccount } from './account-records';

export type AccountNote = AccountRecord & z.output<typeof createCurrentAccountNoteRequestSchema>;
export type AccountFile = AccountRecord &
  z.output<typeof attachCurrentAccountFileRequestSchema> & { archivedAt: string | null };

/** Private notes are their author's, and those of whoever may read them all. */
export const mayRead = ({ privacyLevel, createdBy }: Stored<AccountNote>, { user, can }: MemberContext) =>
  privacyLevel === 'PUBLIC' || createdBy === user.id || can('currentAccount.viewPrivateNotes');

const files = 'current-accounts/:accountId/files';

/** Puts a file away, or takes it out again. */
const archive = (verb: 'archive' | 'unarchive') =>
  patch(`${files}/:id/${verb}`, requireMember('currentAccount.manageFiles'), (context) => {
    const { accountFiles } = context.records;
    const file = accountFiles.get(context.param('id'));
    // The lookup goes by file id alone. Without this check, a path naming one account could
    // archive the file of another.
    if (!isOfAccount(file, context)) throw notFound();
    // The time doubles as the flag: null means in use. Archiving again replaces the time.
    return accountFiles.update(file.id, { archivedAt: verb === 'archive' ? now().toISOString() : null });
  });

export const noteRoutes = [
  ...resource('current-accounts/:accountId/notes', {
    collection: ({ accountNotes }) => accountNotes,
    view: (note, { service }) => ({ ...note, authorName: service.nameOf(note.createdBy) }),
    can: { read: 'currentAccount.view', write: 'currentAccount.manageNotes' },
    query: paginationQuerySchema,
    paged: false,
    // Both must hold, so being on the right account does not open a private note to someone who
    // may not read it.
    where: (note, context) => isOfAccount(note, context) && mayRead(note, context),
    create: (context) => ({ ...accountOf(context), ...context.body(createCurrentAccountNoteRequestSchema) }),
    update({ body, user }, { createdBy, content }) {
      const changes = body(updateCurrentAccountNoteRequestSchema);
      // Others with the write permission may change the remaining fields, but new wording is for
      // the author alone. Sending the same content back unchanged is allowed, so a form may submit
      // the whole note.
      if (changes.content !== undefined && changes.content !== content && createdBy !== user.id) {
        throw forbidden();
      }
      return changes;
    },
  }),
  ...resource(files, {
    collection: ({ accountFiles }) => accountFiles,
    view(file, { records, service }) {
      // Name and size are read from the asset for each view, so they follow it.
      const { name, bytes } = records.files.get(file.fileAssetId);
      const uploadedByName = service.nameOf(file.createdBy);
      return { ...file, originalName: name, sizeBytes: bytes.length, uploadedByName };
    },
    can: { read: 'currentAccount.view', write: 'currentAccount.manageFiles' },
    query: paginationQuerySchema,
    paged: false,
    where: isOfAccount,
    create(context) {
      const file = context.body(attachCurrentAccountFileRequestSchema);
      // The value is not used. Looking the asset up before the record is built means that a
      // failing lookup attaches nothing.
      context.records.files.get(file.fileAssetId);
      return { ...accountOf(context), ...file, archivedAt: null };
    },
    // A file may be deleted whether or not it was archived first.
    deletable: () => true,
  }),
  archive('archive'),
  archive('unarchive'),
];
