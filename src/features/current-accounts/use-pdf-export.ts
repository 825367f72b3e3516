import { useNavigation } from 'expo-router';
import { downloadToDevice } from '@/devices/files';
import { offerFile } from '@/devices/share-sheet';
import type { CreateExportRequest } from '@/domain';
import { showError, useAction } from '@/ui';
import { exportJobs } from './ledger-api';

type PdfExport = {
  request: CreateExportRequest;
  fileName: string;
  /** How often it is asked for, and how long the wait is each time. */
  polls: number;
  intervalMs: number;
  failure: string;
  timeout: string;
};

/** Has the service make a PDF, waits for it and offers it to other apps. */
export function usePdfExport() {
  const { busy, run } = useAction();
  const navigation = useNavigation();

  const make = async ({ request, fileName, polls, intervalMs, failure, timeout }: PdfExport) => {
    const { id } = await exportJobs.start(request);
    for (let poll = 0; poll < polls; poll += 1) {
      const { status, errorMessage } = await exportJobs.get(id).fetch({ fresh: true });
      if (status === 'FAILED') return showError(errorMessage || failure);
      if (status === 'COMPLETED') {
        const { url } = await exportJobs.downloadUrl(id).fetch();
        const file = await downloadToDevice(url, fileName);
        return navigation.isFocused() ? offerFile(file, 'application/pdf') : undefined;
      }
      await new Promise((resolve) => setTimeout(resolve, intervalMs));
      // Nobody waits for it any more.
      if (!navigation.isFocused()) return;
    }
    showError(timeout);
  };
  return {
    busy,
    exportPdf: (key: string, pdf: PdfExport) => run(key, () => make(pdf), { fallback: pdf.failure }),
  };
}
