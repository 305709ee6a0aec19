import PostalMime, { type Email } from 'postal-mime';
import { escaparHtml } from '../../src/records/html';
import { withPictures } from './mailPictures';
import { readMail } from './page';

/** Its links are whole already. */
export const IN_A_MAIL = 'https://mail.invalid';

/** How many count that are attached to one, and how often one in another. */
const [MOST, DEEPEST] = [20, 3];

type Words = { html: string | undefined; text: string | undefined };

/** What a mail says, and behind it the mails that are attached to it: whoever forwards one so may write nothing. */
export async function withAttachedMails(mail: Email, depth = 0): Promise<Words> {
  const own = { html: withPictures(mail), text: mail.text };
  const attached = mail.attachments.filter(({ mimeType }) => mimeType === 'message/rfc822');
  if (attached.length === 0 || depth === DEEPEST) return own;
  const all = [asHtml(own)];
  for (const { content } of attached.slice(0, MOST)) {
    const source = Buffer.from(String(content), 'base64');
    const each = await PostalMime.parse(source, { attachmentEncoding: 'base64' });
    const { from, subject } = each;
    const about = [subject, from?.name || from?.address].filter(Boolean).join(' · ');
    all.push(`<p><strong>${escaparHtml(about)}</strong></p>`);
    all.push(asHtml(await withAttachedMails(each, depth + 1)));
  }
  return { html: all.join(''), text: undefined };
}

/** Without the page around it. */
function asHtml({ html, text = '' }: Words): string {
  if (html) return readMail(html, IN_A_MAIL).html;
  const words = text.trim();
  return words && `<p>${escaparHtml(words).replaceAll('\n', '<br>')}</p>`;
}
