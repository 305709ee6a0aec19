import { open } from 'node:fs/promises';
import { Readable } from 'node:stream';
import { z } from 'zod';
import { forgiveAttempt } from '../auth/attempts';
import { serverFunction } from '../frame';
import { archiveOf } from '../ownData/archive';
import { filesOfAccount } from '../ownData/files';
import { fileOf } from '../storage/objects';

/** Everything of a person as one archive, which is made while it is downloaded. */
export const exportAccount = serverFunction({
  name: 'export-account',
  input: z.object({}),
  transaction: false,
  counts: () => 'accountExport',
  run({ db, services, user }) {
    const { publicUrl } = services.settings;
    const textOf = async (path: string) => {
      const file = await open(fileOf(services, 'editor-assets', path)).catch((error) => {
        console.error('[export] a stored file:', error);
        return null;
      });
      return file?.createReadStream({ encoding: 'utf8' }) ?? null;
    };
    async function* archive() {
      let isWhole = false;
      try {
        yield* archiveOf(filesOfAccount({ db, userId: user.id, publicUrl, textOf }));
        isWhole = true;
      } finally {
        if (!isWhole) await forgiveAttempt(db, ['accountExport', user.id]);
      }
    }
    return new Response(Readable.toWeb(Readable.from(archive())) as ReadableStream, {
      headers: { 'content-type': 'application/zip', 'cache-control': 'no-store' },
    });
  },
});
