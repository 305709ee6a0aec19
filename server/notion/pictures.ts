/*
 * Makes the function that gives a file of Notion's a lasting address: it downloads the file,
 * streams it into the editor-assets bucket under a new random name and returns the public address
 * of that. Any failure is logged and answered with the url that came in, so one lost picture
 * doesn't stop the import.
 */
import { randomUUID } from 'node:crypto';
import { Readable } from 'node:stream';
import { requestPublic } from '../publicRequest';
import type { Services } from '../services';
import { publicAddress } from '../storage/names';
import { storeObject } from '../storage/objects';
import type { Keep } from './markdown';

const PATIENCE = 120_000;

/** Stores a file of Notion's in the workspace. Where that fails its own address stays, for the hour that it lasts. */
export const keeperFor =
  (services: Services, owner: string, workspaceId: string, signal: AbortSignal): Keep =>
  async (url) => {
    try {
      const { settings } = services;
      const reach = {
        allowsPrivate: settings.clipsFromOwnNetwork,
        signal: AbortSignal.any([signal, AbortSignal.timeout(PATIENCE)]),
      };
      // Packed for the road it would be stored so.
      const headers = { 'accept-encoding': 'identity' };
      const response = await requestPublic(new URL(url), reach, { headers });
      if (response.statusCode !== 200) {
        // Nobody reads this body, so the connection has to be ended by hand.
        response.destroy();
        throw new Error(`${response.statusCode}`);
      }
      const { 'content-type': type = '', 'content-length': length } = response.headers;
      // Taken from the path alone, as the query may hold dots too: /a/Foto.PNG?x=1.2 gives png. A
      // path without an ending gives bin.
      const ending = /\.([a-z0-9]{1,10})$/i.exec(new URL(url).pathname)?.[1]?.toLowerCase();
      const path = `${workspaceId}/${randomUUID()}.${ending ?? 'bin'}`;
      await storeObject(services, {
        bucket: 'editor-assets',
        path,
        workspaceId,
        owner,
        mimeType: type.split(';')[0]?.trim() || 'application/octet-stream',
        announcedSize: Number(length) || 0,
        body: Readable.toWeb(response) as ReadableStream,
      });
      return publicAddress(settings.publicUrl, 'editor-assets', path);
    } catch (error) {
      console.warn('[notion] a file stays there:', error instanceof Error ? error.message : error);
      return url;
    }
  };
