/** Files of the browser are addresses of content in memory, with the file's name after the "#". */
import { decodeText } from '@/lib';
import { cacheFileName } from './cache-file-name';

const keep = (content: Blob, name: string) =>
  `${URL.createObjectURL(content)}#${encodeURIComponent(cacheFileName(name))}`;

async function read(uri: string): Promise<Blob> {
  const answer = await fetch(uri);
  if (!answer.ok) throw new Error(`The file answers with ${answer.status}.`);
  return answer.blob();
}

/** The file behind an address, as the browser hands it on. */
export async function openFile(uri: string, type?: string): Promise<File> {
  const content = await read(uri);
  const name = decodeURIComponent(new URL(uri).hash.slice(1));
  return new File([content], cacheFileName(name), { type: type ?? content.type });
}

export const readFileBytes = async (uri: string) => new Uint8Array(await (await read(uri)).arrayBuffer());
export const readTextFile = async (uri: string) => decodeText(await readFileBytes(uri));

export async function readFileBase64(uri: string): Promise<string> {
  const content = await read(uri);
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).replace(/^.*,/, ''));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}

export const downloadToDevice = async (address: string, name: string) => keep(await read(address), name);

/** The browser itself gives a file the ending that goes with its type. */
export const downloadWithEnding = downloadToDevice;

export const writeTemporaryFile = async (content: string | ArrayBuffer, name: string) =>
  keep(new Blob([content]), name);

export function deleteTemporaryFile(uri: string): void {
  URL.revokeObjectURL(uri.replace(/#.*/, ''));
}

/** Content in memory goes with the page. */
export async function deleteAllTemporaryFiles(): Promise<void> {}
