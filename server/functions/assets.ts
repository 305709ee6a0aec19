/*
 * Hands out addresses of stored files that open for a limited time, and replaces a user's avatar.
 * Signing narrows the requested addresses by workspace folder, then by what the user may see, and
 * maps each remaining one to its signed form. An upload is judged by its first bytes, stored under
 * a new random path and written to the profile before the earlier avatars are removed.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { sql } from '../database/sql';
import { serverFunction, topLevel } from '../frame';
import { inWorkspace } from '../input';
import { refuse } from '../refusal';
import { removeDiscarded } from '../storage/cleaning';
import { assetPathOf, folderOf, publicAddress } from '../storage/names';
import { removeObjects, storeObject } from '../storage/objects';
import { visibleTo } from '../storage/sight';
import { SIGNED_FOR_SECONDS, signedAddress } from '../storage/signing';

const MAX_AVATAR = 5 * 1024 * 1024;

/** Stored texts keep the public addresses of private files; these are the ones that open for a while. */
export const signAssets = serverFunction({
  name: 'sign-assets',
  input: inWorkspace.extend({ urls: z.array(z.string()).max(1000) }),
  transaction: false,
  async run({ db, services, request, user, input: { workspace_id, urls } }) {
    // Addresses outside this workspace are dropped without an error, so signed may hold fewer keys
    // than urls has entries. Repeated addresses share one key.
    const ofWorkspace = urls.filter((url) => folderOf(assetPathOf(url) ?? '') === workspace_id);
    const visible = await visibleTo(db, user.id, workspace_id, ofWorkspace);
    return topLevel({
      signed: Object.fromEntries(
        visible.map((url) => [url, signedAddress(services, request, url)]),
      ),
      expires_in: SIGNED_FOR_SECONDS,
    });
  },
});

export const uploadAvatar = serverFunction({
  name: 'upload-avatar',
  input: z.object({ file: z.instanceof(File) }),
  transaction: false,
  async run({ db, services, user, input: { file } }) {
    if (file.size > MAX_AVATAR) refuse(413, 'La imagen no puede pasar de 5 MB.');
    // Twelve bytes cover the longest check, WebP: RIFF, four bytes of anything, then WEBP.
    const type = imageType(new Uint8Array(await file.slice(0, 12).arrayBuffer()));
    if (!type) return refuse(415, 'La foto tiene que ser JPG, PNG, WebP o GIF.');
    const path = `${user.id}/${randomUUID()}.${type}`;
    // Read before the new file is stored, so the removal below cannot include it.
    const before = await db.many<{ path: string }>(sql`
      select path from stored_objects where bucket = 'avatars' and owner = ${user.id}`);
    await storeObject(services, {
      bucket: 'avatars',
      path,
      workspaceId: null,
      owner: user.id,
      mimeType: `image/${type}`,
      announcedSize: file.size,
      body: file.stream(),
    });
    const avatar_url = publicAddress(services.settings.publicUrl, 'avatars', path);
    await db.run(sql`
      insert into profiles (user_id, avatar_url) values (${user.id}, ${avatar_url})
      on conflict (user_id) do update set avatar_url = excluded.avatar_url`);
    await removeObjects(
      db,
      'avatars',
      before.map((old) => old.path),
    );
    await removeDiscarded(services);
    return { avatar_url };
  },
});

/** By its first bytes: the name and the type that a browser sends prove nothing. */
function imageType(start: Uint8Array): 'jpeg' | 'png' | 'gif' | 'webp' | null {
  // In latin1 each byte becomes the one character with the same code, so signatures can be
  // compared as text. UTF-8 would mangle bytes such as \xff.
  const bytes = Buffer.from(start).toString('latin1');
  if (bytes.startsWith('\xff\xd8\xff')) return 'jpeg';
  if (bytes.startsWith('\x89PNG\r\n\x1a\n')) return 'png';
  if (bytes.startsWith('GIF8')) return 'gif';
  // The s flag lets the dot match line breaks too, since the four bytes in between can have any
  // value.
  return /^RIFF.{4}WEBP/s.test(bytes) ? 'webp' : null;
}
