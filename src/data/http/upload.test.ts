/*
 * Tests uploads by putting a scripted class in place of the global XMLHttpRequest. Tests that
 * upload sign in, queue answers with `answerUploads` and call `uploadPickedFile`, then look at its
 * result, the recorded headers or the error. The last test sends nothing: it runs a form through
 * React Native's own FormData and body conversion to see the headers of the file part.
 */
import { startSignedIn } from '../testing';
import { fileForm } from './file-part';
import { uploadPickedFile } from './upload';

type Answer = { status: number; body: string } | 'lost' | 'stalled';

/** The transport of uploads, with an answer for each request in turn. */
function answerUploads(...answers: Answer[]) {
  // Gets one headers object for each request, so its length is also the number of attempts.
  const sent: Record<string, string>[] = [];
  class Transport {
    upload: { onprogress?: (event: object) => void } = {};
    status = 0;
    responseText = '';
    onload = () => {};
    onerror = () => {};
    ontimeout = () => {};
    onabort = () => {};
    onloadend = () => {};
    headers: Record<string, string> = {};
    open() {}
    abort() {
      this.onabort();
    }
    setRequestHeader(name: string, value: string) {
      this.headers[name] = value;
    }
    async send() {
      sent.push(this.headers);
      // Reports 1 of 4 bytes before any answer, so every attempt adds one call with 0.25, even one
      // that is then refused.
      this.upload.onprogress?.({ lengthComputable: true, loaded: 1, total: 4 });
      // A request beyond the queued answers counts as lost, so an unexpected repeat fails instead
      // of hanging.
      const answer = answers.shift() ?? 'lost';
      await null;
      if (answer === 'lost') return this.onerror();
      if (answer === 'stalled') return this.ontimeout();
      this.status = answer.status;
      this.responseText = answer.body;
      this.onload();
    }
  }
  Object.assign(global, { XMLHttpRequest: Transport });
  return sent;
}

const file = { uri: 'file:///fatura.pdf', name: 'fatura.pdf', mimeType: 'application/pdf' };
const stored = { status: 201, body: '{"success":true,"data":{"id":"f1"}}' };

test('a file goes to the selected company, once more if its token was refused', async () => {
  const { companies, service } = await startSignedIn();
  service.expireAccessTokens();
  const sent = answerUploads({ status: 401, body: '{}' }, stored);
  const onProgress = jest.fn();
  expect(await uploadPickedFile(file, { onProgress })).toEqual({ id: 'f1' });
  expect(sent).toHaveLength(2);
  expect(sent[1]).toEqual({
    'X-Client-Platform': 'MOBILE',
    Authorization: expect.stringMatching(/^Bearer /),
    'x-organization-id': companies[0]?.organizationId,
    'x-company-id': companies[0]?.companyId,
  });
  expect(sent[1]?.Authorization).not.toBe(sent[0]?.Authorization);
  // One 0.25 from each of the two attempts, then the 1 that `uploadPickedFile` reports itself once
  // the answer is accepted.
  expect(onProgress.mock.calls).toEqual([[0.25], [0.25], [1]]);
});

// Status 0 means that no answer came. A body that is cut short fails in spite of its 201, and a
// refusal within a 200 keeps the service's own message.
test.each<[Answer, string, number]>([
  ['lost', 'Ağ hatası: dosya yüklenemedi.', 0],
  ['stalled', 'Ağ hatası: dosya yüklenemedi.', 0],
  [{ status: 201, body: 'cut sh' }, 'Dosya yüklenemedi.', 201],
  [{ status: 200, body: '{"success":false,"message":"Dosya çok büyük."}' }, 'Dosya çok büyük.', 200],
])('an upload that meets %j fails', async (answer, message, status) => {
  await startSignedIn();
  answerUploads(answer);
  await expect(uploadPickedFile(file)).rejects.toMatchObject({ name: 'UploadError', message, status });
});

test('the caller can stop an upload', async () => {
  await startSignedIn();
  answerUploads(stored);
  // The signal is aborted before the upload starts, so the queued success must not win.
  await expect(uploadPickedFile(file, { signal: AbortSignal.abort() })).rejects.toThrow(
    'Yükleme iptal edildi.',
  );
});

test('a phone sends the name of a file as it is', async () => {
  const inReactNative = (name: string) =>
    jest.requireActual(`react-native/Libraries/Network/${name}`).default;
  Object.assign(global, { FormData: inReactNative('FormData') });
  const form = await fileForm({ ...file, name: 'Fatura "Şubat".pdf' });
  // Only the quotes are escaped, as they would end the file name early; the Turkish letters stay
  // as they are.
  const disposition = 'form-data; name="file"; filename="Fatura %22Şubat%22.pdf"';
  expect(inReactNative('convertRequestBody')(form)).toMatchObject({
    formData: [{ uri: file.uri, headers: { 'content-disposition': disposition } }],
  });
});
