import { type FilePart, fileForm } from './file-part';

type Upload = {
  url: string;
  headers: Record<string, string>;
  file: FilePart;
  onProgress?: (loaded: number, total: number) => void;
  signal?: AbortSignal;
  withCredentials?: boolean;
};

/** The parsed body; null when it was no JSON. */
export type UploadAnswer = {
  status: number;
  body: {
    success?: boolean;
    data?: unknown;
    message?: string;
    errorCode?: string;
    requestId?: string;
  } | null;
};

/** No answer came: the caller stopped the upload, or the connection was lost. */
export class UploadInterrupted extends Error {
  constructor(readonly aborted: boolean) {
    super(aborted ? 'Yükleme iptal edildi.' : 'Ağ hatası: dosya yüklenemedi.');
  }
}

function parse(text: string): UploadAnswer['body'] {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** Sends one file in the part "file", over the one transport that tells how far an upload is. */
export async function sendFile({ url, headers, file, onProgress, signal, withCredentials }: Upload) {
  const form = await fileForm(file);

  return new Promise<UploadAnswer>((resolve, reject) => {
    const request = new XMLHttpRequest();
    const stop = () => request.abort();
    request.open('POST', url);
    request.withCredentials = withCredentials ?? false;
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    request.upload.onprogress = ({ lengthComputable, loaded, total }) => {
      if (lengthComputable && total > 0) onProgress?.(loaded, total);
    };
    request.onload = () => resolve({ status: request.status, body: parse(request.responseText) });
    request.onerror = () => reject(new UploadInterrupted(false));
    // The phone's HTTP client gives up once nothing has moved for a minute.
    request.ontimeout = request.onerror;
    request.onabort = () => reject(new UploadInterrupted(true));
    request.onloadend = () => signal?.removeEventListener('abort', stop);
    signal?.addEventListener('abort', stop);
    request.send(form);
    if (signal?.aborted) stop();
  });
}
