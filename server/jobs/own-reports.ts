import { diasDelInforme } from '../../src/records/notificationPrefs';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';
import { localTime } from '../localTime';
import { sendOwnReport } from '../ownReport/send';

/** From eight to noon: a server that is away at eight, or ends meanwhile, sends them later. */
const isMorning = (hour: number) => hour >= 8 && hour < 12;
const DAY = 24 * 3600_000;

interface Subscriber {
  user_id: string;
  timezone: string | null;
  informe_vos_dias: number | null;
  sent_at: string | null;
}

/** Mails people the report about themselves, in the morning. Where there is too little to tell, the next day may have more. */
export const ownReports: Job = {
  name: 'own-reports',
  minutes: 60,
  async run(services, round, stopping) {
    const subscribers = await services.db.many<Subscriber>(sql`
      select profiles.user_id, timezone, sent_at,
        preferences #> '{notification_prefs,informe_vos_dias}' as informe_vos_dias
      from profiles left join own_reports on own_reports.user_id = profiles.user_id
      where preferences @> '{"notification_prefs": {"informe_vos": true}}'`);
    for (const { user_id, timezone, sent_at, informe_vos_dias } of subscribers) {
      if (stopping.aborted) return;
      if (!isMorning(localTime(round, timezone).hour)) continue;
      // One that was written by hand at noon doesn't put off the next by a day.
      const next = sent_at
        ? Date.parse(sent_at) + (diasDelInforme({ informe_vos_dias }) - 0.5) * DAY
        : 0;
      if (round.getTime() < next) continue;
      await sendOwnReport(services, user_id, round, stopping).catch((error) =>
        console.error('[own-reports]', error),
      );
    }
  },
};
