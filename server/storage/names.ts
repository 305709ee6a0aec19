const uuid = '[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}';
const assetPath = new RegExp(`^(shared|${uuid})/${uuid}\\.[a-z0-9]{1,10}$`);

/** Where files stand that belong to no workspace. */
export const SHARED = 'shared';

const PUBLIC = '/storage/v1/object/public/';
const ASSETS = `${PUBLIC}editor-assets/`;

/** The folder of a well-formed object path: a workspace's id, or "shared". */
export function folderOf(path: string): string | null {
  return assetPath.exec(path)?.[1] ?? null;
}

/** The object behind a stored file's public address, or behind its bare path. */
export function assetPathOf(address: string): string | null {
  const start = address.indexOf(ASSETS);
  const path = start < 0 ? address : address.slice(start + ASSETS.length);
  return folderOf(path) && path;
}

const paths = new RegExp(`(?=(${uuid}/${uuid}\\.[a-z0-9]{1,10}))`, 'g');

/** The paths of stored files that stand anywhere in a text, also where one runs into the next. */
export const assetPathsIn = (text: string): string[] =>
  [...text.matchAll(paths)].flatMap(([, path]) => path ?? []);

/** What stands before the path in a public address: the address that its writer knew this server by. */
export function serverOf(address: string): string {
  return address.slice(0, Math.max(0, address.indexOf(ASSETS)));
}

/** Whether an address leads to a file that this server stores: whoever opens it tells nobody else. */
export const isStoredHere =
  ({ publicUrl }: { publicUrl: string }) =>
  (address: string): boolean =>
    serverOf(address) === publicUrl && assetPathOf(address) !== null;

export function publicAddress(server: string, bucket: string, path: string): string {
  return `${server}${PUBLIC}${bucket}/${path}`;
}
