/*
 * Shows an employee's documents and lets them be opened, added and deleted, the last two only with
 * PERSONNEL_MANAGE. The documents come with the employee from the parent. Opening fetches a
 * download address and hands it to the device's share function; deleting first passes through a
 * confirmation. Adding takes two steps in DocumentSheet: the file is uploaded on its own, and
 * saving then links its id to the employee.
 */
import { useState } from 'react';
import { FileField } from '@/business/files/file-field';
import { type FileAsset, inventory, Permission, usePermissions } from '@/data';
import { pickDocument } from '@/devices/pick-files';
import { shareDownload } from '@/devices/share';
import { createEmployeeDocumentRequestSchema, DOCUMENT_CATEGORIES } from '@/domain';
import {
  type Actions,
  ConfirmAction,
  DateField,
  date,
  FormSheet,
  Highlight,
  joinTexts,
  Muted,
  PickerField,
  RecordCard,
  SectionTitle,
  TextButton,
  TextField,
  useAction,
  useForm,
  useLocalAction,
  useToday,
} from '@/ui';
import { type EmployeeDetail, type EmployeeDocument, personnelApi } from './personnel-api';

/** An employee's personnel folder. */
export function DocumentsSection({ employee }: { employee: EmployeeDetail }) {
  const { id: employeeId, documents } = employee;
  const mayManage = usePermissions().can(Permission.PERSONNEL_MANAGE);
  const { run, busy } = useAction();
  const [isAdding, setAdding] = useState(false);
  // Holds the whole document, not just a flag, because the confirmation needs its title and its
  // id. Setting it deletes nothing yet; undefined means that no question is open.
  const [deleting, setDeleting] = useState<EmployeeDocument>();
  // The address is asked for when the button is pressed, so showing the folder needs none. An
  // error in either step passes through to the run in open, which has the text for it.
  const share = async ({ title, fileAssetId }: EmployeeDocument) => {
    const { url } = await inventory.files.downloadUrl(fileAssetId).fetch();
    await shareDownload(title, url);
  };
  // The key names the document, so that only its own card shows as busy. The card compares busy
  // with the same text.
  const open = (document: EmployeeDocument) =>
    run(`open ${document.id}`, () => share(document), { fallback: 'Belge açılamadı.' });

  return (
    <>
      <SectionTitle action={mayManage && <TextButton label="Belge yükle" onPress={() => setAdding(true)} />}>
        Özlük dosyası
      </SectionTitle>
      {documents.length === 0 && <Muted>Belge yok.</Muted>}
      {documents.map((document) => (
        <DocumentCard
          key={document.id}
          document={document}
          actions={[
            {
              label: 'Aç / paylaş',
              busy: busy === `open ${document.id}`,
              onPress: () => open(document),
            },
            mayManage && {
              label: 'Belgeyi sil',
              destructive: true,
              onPress: () => setDeleting(document),
            },
          ]}
        />
      ))}
      {deleting && (
        <ConfirmAction
          visible
          title={`${deleting.title} silinsin mi?`}
          description="Belge özlük dosyasından kalıcı olarak silinir, geri getirilemez."
          confirmLabel="Sil"
          destructive
          action={() => personnelApi.deleteDocument(deleting.id)}
          fallback="Belge silinemedi."
          onClose={() => setDeleting(undefined)}
        />
      )}
      {isAdding && <DocumentSheet employeeId={employeeId} onClose={() => setAdding(false)} />}
    </>
  );
}

type DocumentCardProps = { document: EmployeeDocument; actions: Actions };

/**
 * The title is an element here because of the highlight, so the card gets the plain text as its
 * name as well. The names of the action buttons are made from it, as in "diploma.pdf belgeyi sil".
 */
function DocumentCard({ document, actions }: DocumentCardProps) {
  const { title, category, expiresAt } = document;
  const today = useToday();
  // Dates are compared as text, which gives their order as long as both are written year first.
  // The last day still counts as valid: 2090-03-01 has not expired on that day, but has on
  // 2090-03-02. A document without a date doesn't expire.
  const hasExpired = Boolean(expiresAt && expiresAt < today);
  return (
    <RecordCard
      title={<Highlight error={hasExpired}>{title}</Highlight>}
      name={title}
      lines={[joinTexts(category, expiresAt && `geçerlilik ${date(expiresAt)}`)]}
      actions={actions}
    />
  );
}

const CATEGORIES = DOCUMENT_CATEGORIES.map((name) => ({ value: name, label: name }));

type SheetProps = { employeeId: string; onClose: () => void };

function DocumentSheet({ employeeId, onClose }: SheetProps) {
  // Kept apart from the form's own saving, because the file goes up as soon as it is picked.
  // canSave waits for it; otherwise the form could be saved with the former file while another is
  // on its way.
  const upload = useLocalAction();
  const form = useForm({
    initialValues: { file: null as FileAsset | null, title: '', category: '', expiresAt: '' },
    choices: { category: CATEGORIES },
    schema: createEmployeeDocumentRequestSchema,
    // The title falls back to the file's name when nothing but spaces was typed: ' ' is trimmed to
    // '', and || moves on where ?? would keep the empty text. The empty file id only satisfies the
    // type, as canSave demands a file.
    toRequest: ({ file, title, ...optional }) => ({
      fileAssetId: file?.id ?? '',
      title: title.trim() || (file?.originalName ?? ''),
      ...optional,
    }),
    submit: (document) => personnelApi.addDocument(employeeId, document),
  });
  return (
    <FormSheet
      title="Özlük belgesi yükle"
      form={form}
      saveLabel="Yükle"
      canSave={form.values.file !== null && upload.busy === null}
      onClose={onClose}
    >
      <FileField
        label="Dosya"
        attachedLabel="Dosya"
        sources={[{ label: 'Dosya seç', pick: pickDocument }]}
        upload={upload}
        {...form.field('file')}
      />
      <TextField label="Belge adı" maxLength={200} {...form.field('title')} />
      <PickerField label="Kategori" allowClear {...form.choice('category')} />
      <DateField label="Geçerlilik bitişi (varsa)" {...form.field('expiresAt')} />
    </FormSheet>
  );
}
