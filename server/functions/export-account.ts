import { Readable } from 'node:stream';
import { z } from 'zod';
import { forgiveAttempt } from '../auth/attempts';
import { serverFunction } from '../frame';
import { archiveOf } from '../ownData/archive';
import { filesOfAccount } from '../ownData/files';

/** Everything of a person as one archive, which is made while it is downloaded. */
export const exportAccount = serverFunction({
  name: 'export-account',
  input: z.object({}),
  transaction: false,
  counts: () => 'accountExport',
  run({ db, services, user }) {
    const { publicUrl } = services.settings;
    async function* archive() {
      let isWhole = false;
      try {
        yield* archiveOf(filesOfAccount({ db, userId: user.id, publicUrl }));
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
