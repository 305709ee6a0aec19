import { z } from 'zod';
import { countAttempt } from '../auth/attempts';
import { serverFunction } from '../frame';
import { sendOwnReport } from '../ownReport/send';

/** The report about whoever asks, without waiting for its day. */
export const sendOwnReportNow = serverFunction({
  name: 'send-own-report',
  input: z.object({}),
  transaction: false,
  async run({ db, services, user, request }) {
    await countAttempt(db, ['mailToAcquaintance', user.id]);
    return sendOwnReport(services, user.id, new Date(), request.signal);
  },
});
