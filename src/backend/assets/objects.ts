import { ServerFunctionError, withBearer } from '../caller';
import { uploadAddress } from './address';

const NO_TYPE = 'application/octet-stream';

export const typeOf = (file: Blob) => file.type || NO_TYPE;

/** Never writes over an object that is there. */
const uploadHeaders = (file: Blob) => ({ 'Content-Type': typeOf(file), 'x-upsert': 'false' });

export async function storeObject(path: string, file: Blob, token: string): Promise<void> {
  const request = { method: 'POST', headers: uploadHeaders(file), body: file };
  const response = await fetch(uploadAddress(path), withBearer(request, token));
  if (!response.ok) throw await refusal(response, 'Upload error');
}

/** The same, telling which share of the file is sent. */
export function storeObjectWithProgress(
  path: string,
  file: Blob,
  token: string,
  onSent: (share: number) => void,
): Promise<void> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open('POST', uploadAddress(path));
    const headers = { Authorization: `Bearer ${token}`, ...uploadHeaders(file) };
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    request.upload.onprogress = ({ lengthComputable, loaded, total }) => {
      if (lengthComputable && total > 0) onSent(loaded / total);
    };
    request.onerror = () => reject(new TypeError('Network error during upload'));
    request.onload = () => {
      const { status, responseText } = request;
      if (status >= 200 && status < 300) resolve();
      else refusal(new Response(responseText, { status }), 'Upload error').then(reject);
    };
    request.send(file);
  });
}

/** Cleans up after something that went wrong, which is what its caller tells about. */
export async function deleteEditorAsset(path: string, token: string): Promise<void> {
  await fetch(uploadAddress(path), withBearer({ method: 'DELETE' }, token)).catch(() => {});
}

/** The server's own words, or the status. */
export async function refusal(response: Response, what: string): Promise<Error> {
  const reply = await response.json().catch(() => null);
  const message = reply?.error || `${what}: HTTP ${response.status}`;
  return new ServerFunctionError(message, response.status, reply ?? {});
}
