import { createHmac } from 'node:crypto';
import { isSameSecret, type Secrets } from '../secrets';
import type { Services } from '../services';
import { assetPathOf, serverOf } from './names';

export const SIGNED_FOR_SECONDS = 3600;

/** Opens one object until the given second, for whoever holds it. */
export function signObject({ storageKey }: Secrets, path: string, expires: number): string {
  return `${expires}.${createHmac('sha256', storageKey).update(`${path}\n${expires}`).digest('base64url')}`;
}

export function isSigned(secrets: Secrets, path: string, token: string): boolean {
  const expires = Number.parseInt(token, 10);
  return isSameSecret(token, signObject(secrets, path, expires)) && expires > Date.now() / 1000;
}

/**
 * The address that opens a stored file for a while, on the server that its public address names if
 * that is this one: a token sent anywhere else would open the file for strangers.
 */
export function signedAddress(
  { secrets, settings }: Services,
  request: Request,
  url: string,
): string {
  const path = assetPathOf(url) ?? '';
  const named = serverOf(url);
  const own = [settings.publicUrl, request.url].map((address) => new URL(address).origin);
  const isOwn = named === '' || own.includes(named);
  const token = signObject(secrets, path, Math.floor(Date.now() / 1000) + SIGNED_FOR_SECONDS);
  return `${isOwn ? named : settings.publicUrl}/storage/v1/object/sign/editor-assets/${path}?token=${token}`;
}
