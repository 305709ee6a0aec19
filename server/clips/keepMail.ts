import PostalMime from 'postal-mime';
import { sql } from '../database/sql';
import { announceChange } from '../frame';
import { tell } from '../reaching/tell';
import { languageOf } from '../recaps/language';
import type { Services } from '../services';
import { requireRoomForTexts } from '../storage/textQuota';
import { inTurn } from '../turns';
import { IN_A_MAIL, withAttachedMails } from './attachedMails';
import { bodyOf } from './body';
import { senderOf } from './knownSender';
import { workspaceOfMail } from './mailAddress';
import { readMail } from './page';
import { readClip } from './read';

/** What servers write down of whom a mail was for. */
const RECIPIENTS = /^(to|cc|delivered-to|x-original-to|x-forwarded-to|envelope-to)$/;
const WITHOUT_PICTURES = {
  es: 'Este correo era demasiado grande: quedó sin sus imágenes.',
  en: 'This mail was too large: it is kept without its pictures.',
};
const FORWARDED = /^(?:\s*(?:fwd?|rv|enc)\s*:)+\s*/i;

/**
 * Keeps a mail as a clip of the workspace whose address it was sent to, or of its sender where that is sure. Any other
 * mail is for nobody. One that came without its pictures says so.
 */
export async function keepMail(
  services: Services,
  source: Uint8Array,
  lacksPictures = false,
): Promise<number | null> {
  const { db, settings } = services;
  const mail = await PostalMime.parse(source, { attachmentEncoding: 'base64' });
  const recipients = mail.headers
    .filter(({ key }) => RECIPIENTS.test(key))
    .map(({ value }) => value);
  const wanted = await workspaceOfMail(db, recipients.join('\n'));
  const sender = wanted ? null : await senderOf(db, settings, mail, RECIPIENTS);
  const workspaceId = wanted ?? sender?.workspaceId;
  if (!workspaceId) return null;
  await requireRoomForTexts(db, settings, workspaceId, source.length);
  const body = bodyOf(await withAttachedMails(mail), IN_A_MAIL, readMail);
  if (lacksPictures) {
    const note = WITHOUT_PICTURES[languageOf(mail.text ?? mail.html ?? '')];
    if (body.content_html) body.content_html += `<p><em>${note}</em></p>`;
    else body.content_md = `${body.content_md ?? ''}\n\n*${note}*`.trim();
  }
  const title = (mail.subject ?? '').replace(FORWARDED, '').slice(0, 500);
  const { id } = await db.one<{ id: number }>(sql`
    insert into web_clips (workspace_id, source, title, created_by, from_name, from_email, content_html,
      content_md, word_count, reading_minutes)
    values (${workspaceId}, 'mail', ${title}, ${sender?.userId ?? null}, ${mail.from?.name || null},
      ${mail.from?.address ?? null}, ${body.content_html}, ${body.content_md}, ${body.word_count},
      ${body.reading_minutes})
    returning id`);
  announceChange(services, workspaceId, 'web_clips', 'INSERT', [id]);
  const say = (event: string, fields = {}) =>
    sender && tell(services, sender.userId, event, { workspace_id: workspaceId, ...fields });
  say('mail-clip-received', { name: title, clip_id: id });
  services.background.run('clip', async (signal) => {
    await inTurn(['model', workspaceId], signal, () => readClip(services, id, signal));
    say('mail-clip-procesado');
  });
  return id;
}
