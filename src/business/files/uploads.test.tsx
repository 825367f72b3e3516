/*
 * Checks that an upload hangs on its record and the selected company, not on the panel that began
 * it. The first file fails behind a closed panel and is retried from a new one; the second is
 * under way when the company changes.
 */
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { pauseResponses, startSignedIn, uploadAs } from '@/data/testing';
import { Button } from '@/ui';
import { press } from '@/ui/testing';
import { UploadList } from './upload-list';
import { useUploads } from './uploads';

jest.mock('@/devices/files', () => ({ deleteTemporaryFile: jest.fn() }));

const file = { uri: 'file:///1', name: 'kumas.txt', mimeType: 'text/plain' };
const attached: string[] = [];

function FilesPanel() {
  const uploads = useUploads('a record');
  const attach = async ({ originalName }: { originalName: string }) => attached.push(originalName);
  return (
    <>
      <Button label="Ekle" onPress={() => uploads.add([file], attach)} />
      <UploadList {...uploads} />
    </>
  );
}

test('an upload goes on without its panel, can be tried again, and never ends in another company', async () => {
  const { service, selectCompany } = await startSignedIn();
  uploadAs(file.name, 'mavi');
  service.fail({ outcome: 400, on: /^POST files/ });
  const release = pauseResponses(/files$/);
  const panel = render(<FilesPanel />);
  await press('Ekle');
  // The uploads are kept outside the component, by record, so this one goes on and its failure
  // shows in the next panel.
  panel.unmount();
  release();
  render(<FilesPanel />);
  await press('kumas.txt yeniden dene');
  await waitFor(() => expect(attached).toEqual(['kumas.txt']));
  expect(screen.queryByText('kumas.txt')).toBeNull();

  const releaseSecond = pauseResponses(/files$/);
  await press('Ekle');
  screen.getByText('kumas.txt');
  await act(() => selectCompany(1));
  await act(async () => releaseSecond());
  expect(screen.queryByText('kumas.txt')).toBeNull();
  // Still only the file from the retry: an upload whose session was aborted doesn't get as far as
  // `attach`.
  expect(attached).toHaveLength(1);
});
