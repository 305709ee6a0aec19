import { randomUUID } from 'node:crypto';
import type { TestPerson, TestServer } from './server';

export interface Upload {
  path: string;
  /** The address that documents and file records keep. */
  url: string;
  status: number;
}

/** Stores a file the way the application does. */
export async function upload(
  server: TestServer,
  { token }: Pick<TestPerson, 'token'>,
  folder: string,
  {
    body = 'hola',
    type = 'text/plain',
    name = `${randomUUID()}.txt`,
  }: { body?: string | Uint8Array<ArrayBuffer>; type?: string; name?: string } = {},
): Promise<Upload> {
  const path = `${folder}/${name}`;
  const { status } = await fetch(`${server.url}/storage/v1/object/editor-assets/${path}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}`, 'content-type': type, 'x-upsert': 'false' },
    body,
  });
  return { path, url: `${server.url}/storage/v1/object/public/editor-assets/${path}`, status };
}

/** The address under which a person sees a stored file, if they may. */
export async function signedFor(
  person: TestPerson,
  workspaceId: string,
  url: string,
): Promise<string | undefined> {
  const { body } = await person.call('sign-assets', { workspace_id: workspaceId, urls: [url] });
  return body.signed?.[url];
}
