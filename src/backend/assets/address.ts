import { newUuid } from '../../platform/uuid';
import { BACKEND_URL } from '../config';

const OBJECTS = `${BACKEND_URL}/storage/v1/object`;
const PUBLIC = '/object/public/editor-assets/';

/** Where files stand that belong to no workspace. */
const SHARED = 'shared';

/** Where the object at this path is stored and deleted. */
export const uploadAddress = (path: string) => `${OBJECTS}/editor-assets/${path}`;

/** What texts and records keep of an object. It opens nothing by itself: see `signAssetUrl`. */
export const publicAddress = (path: string) => `${OBJECTS}/public/editor-assets/${path}`;

/** From a signed address: where a stored HTML file is shown as a page, whose scripts reach nothing of this one. */
export const htmlViewUrl = (signed: string) => signed.replace('/object/sign/', '/object/page/');

export const isAssetAddress = (address: string) => address.includes(PUBLIC);

export function workspaceOfAsset(address: string): string | null {
  return address.split(PUBLIC)[1]?.split('/')[0] || null;
}

/** A path that no other object has. */
export function newPath(workspaceId: string | null | undefined, fileName: string): string {
  return `${workspaceId || SHARED}/${newUuid()}.${extensionOf(fileName)}`;
}

/** Only what can stand in an address as it is: a "#" would end the path. */
function extensionOf(fileName: string): string {
  const afterDot = fileName.slice(fileName.lastIndexOf('.') + 1).toLowerCase();
  return afterDot.replace(/[^a-z0-9]/g, '').slice(0, 10) || 'bin';
}
