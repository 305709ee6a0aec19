import { stat } from 'node:fs/promises';
import { join } from 'node:path';
import { addDays } from '../../src/records/days';
import { diasDelInforme } from '../../src/records/notificationPrefs';
import type { NotificationPrefs } from '../../src/records/profile';
import { someReport } from '../ai/bareText';
import { askModel, hasModel } from '../ai/model';
import { sql } from '../database/sql';
import { localTime } from '../localTime';
import { type MailLanguage, mailLanguage } from '../mail/letters';
import { reportLetter } from '../reports/letter';
import type { Services } from '../services';
import { FEWEST_MEETINGS, ownReportByRules } from './byRules';
import { type Figures, figuresOf, type Subject } from './figures';

interface Reader extends Subject {
  email: string;
  language: string | null;
  prefs: NotificationPrefs | null;
  has_voice: boolean;
}

export interface Sent {
  ok: boolean;
  enviado_a?: string;
  /** Why there is none. */
  motivo?: string;
}

/** Writes the report about a person out of their last meetings and mails it to them. */
export async function sendOwnReport(
  services: Services,
  userId: string,
  now: Date,
  signal: AbortSignal,
): Promise<Sent> {
  const { db, mailer, settings } = services;
  const reader = await db.one<Reader>(sql`
    select users.id, email, language_of(users.id) as language, timezone, preferences -> 'notification_prefs' as prefs,
      preferences -> 'planner_prefs' as planner,
      exists (select from voice_fingerprints where user_id = users.id) as has_voice
    from users left join profiles on user_id = users.id where users.id = ${userId}`);
  const language = mailLanguage(reader.language);
  const texts = TEXTS[language];
  if (!reader.has_voice) {
    const canEnrol = await stat(join(settings.buildDir, VOICE_MODEL)).catch(() => null);
    return { ok: false, motivo: canEnrol ? texts.noVoice : texts.noModel };
  }

  const days = diasDelInforme(reader.prefs ?? {});
  const today = localTime(now, reader.timezone).day;
  const last = await figuresOf(db, reader, today, days);
  if (last.meetings < FEWEST_MEETINGS) return { ok: false, motivo: texts.tooFew(days) };
  const before = await figuresOf(db, reader, addDays(today, -days), days);
  const byRules = ownReportByRules(last, before, language);
  const content = hasModel(settings)
    ? someReport(
        await askModel(settings, { ...questionOf(byRules, last, before, language), signal }),
      )
    : byRules;
  const { subject, open, why } = texts;
  const link = `${settings.publicUrl}/workspace?tab=transcriber`;
  await mailer.send(reportLetter(reader.email, { subject, content, link, open, why }));
  await db.run(sql`
    insert into own_reports (user_id, sent_at) values (${userId}, ${now.toISOString()})
    on conflict (user_id) do update set sent_at = excluded.sent_at`);
  return { ok: true, enviado_a: reader.email };
}

const questionOf = (byRules: string, last: Figures, before: Figures, language: MailLanguage) => ({
  task: [
    `Write to a person, in ${language === 'es' ? 'Rioplatense Spanish' : 'English'} and in Markdown, how they take part in meetings: what they are like, what got better, and what to work on.`,
    'Keep the title and the three headings of the figures. Under each, two to four points where there is something to say, each with what it rests on.',
    'Be kind and concrete. Say nothing about their health or character that their words don’t show.',
  ].join('\n'),
  material: {
    Figures: byRules,
    'What they said in these meetings': [last.said],
    ...(before.said ? { 'What they said in the days before': [before.said] } : {}),
  },
});

/** Pages learn voices with it. */
const VOICE_MODEL = 'models/huella/wespeaker-r34-uint8.onnx';

const TEXTS = {
  es: {
    subject: 'Tu informe «Vos»',
    open: 'Ver tus recaps',
    why: 'Te llega porque lo pediste. Se cambia en tu cuenta, en Notificaciones.',
    noVoice: 'Falta tu huella de voz: registrala en tu perfil.',
    noModel: 'Este servidor no tiene con qué reconocer voces.',
    tooFew: (days: number) => `En los últimos ${days} días no hay dos reuniones con tu voz.`,
  },
  en: {
    subject: 'Your “You” report',
    open: 'See your recaps',
    why: "You get this because you asked for it. Your account's notification settings change that.",
    noVoice: 'Your voice print is missing: enroll your voice in your profile.',
    noModel: 'This server has nothing to recognize voices with.',
    tooFew: (days: number) => `There aren't two meetings with your voice in the last ${days} days.`,
  },
};
