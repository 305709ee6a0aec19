import { escaparAtributo, escaparHtml } from '../../src/records/html';
import type { MailLanguage } from '../mail/letters';
import type { Mail } from '../mail/mailer';

const TEXTS = {
  es: {
    subject: (title: string, workspace: string) => `Digest de ${workspace}: ${title}`,
    open: 'Abrir el digest',
    why: 'Te llega porque este workspace manda digests por mail. Se cambia en su configuración.',
    asked: 'Te llega porque dijiste que lo querés.',
    stop: 'Darme de baja',
  },
  en: {
    subject: (title: string, workspace: string) => `Digest of ${workspace}: ${title}`,
    open: 'Open the digest',
    why: 'You get this because this workspace mails digests. Its settings change that.',
    asked: 'You get this because you said you want it.',
    stop: 'Unsubscribe',
  },
};

interface Sent {
  language: MailLanguage;
  workspace: string;
  /** Markdown. */
  content: string;
  link: string;
  /** Where a reader who isn't of the workspace stops it. */
  out?: { page: string; headers: Record<string, string> };
}

/** A digest to be read in the mail itself. */
export function digestLetter(to: string, { language, workspace, content, link, out }: Sent): Mail {
  const { subject, open, why, asked, stop } = TEXTS[language];
  const mail = reportLetter(to, {
    subject: subject(digestTitle(content), workspace),
    content,
    link,
    open,
    why: out ? asked : why,
    ...(out && { stop: { text: stop, page: out.page } }),
  });
  return out ? { ...mail, headers: out.headers } : mail;
}

interface Report {
  subject: string;
  /** Markdown. */
  content: string;
  link: string;
  /** The text of the link. */
  open: string;
  /** Why it comes, and how to stop it. */
  why: string;
  /** The link that stops it by itself. */
  stop?: { text: string; page: string };
}

export function reportLetter(to: string, report: Report): Mail {
  const { subject, content, link, open, why, stop } = report;
  const lines = content
    // Its links lead to places within the application, which draws the letters of its points.
    .replace(/\[([^[\]]*)\]\([^()]*\)/g, '$1')
    .replace(/^([ \t]*[-*] )[TDM] /gm, '$1')
    .split('\n');
  return {
    to,
    subject,
    text: [
      ...[...lines.map(wordsOf), '', `${open}:`, link, '', why],
      ...(stop ? [`${stop.text}: ${stop.page}`] : []),
    ].join('\n'),
    html: `<div style="font:16px/1.5 system-ui,sans-serif;color:#1e293b;max-width:38em">
${lines.map(htmlOf).join('\n')}
<p style="margin:24px 0"><a href="${escaparAtributo(link)}" style="background:#1c82ff;color:#fff;padding:12px 20px;border-radius:8px;text-decoration:none">${open}</a></p>
<p style="color:#64748b;font-size:14px">${why}${stop ? ` <a href="${escaparAtributo(stop.page)}">${stop.text}</a>` : ''}</p>
</div>`,
  };
}

/** Its first line. */
export const digestTitle = (content: string): string =>
  (content.split('\n')[0] ?? '').replace(/^#+\s*/, '') || 'Digest';

const wordsOf = (line: string) => line.replace(/^#+\s+/, '').replaceAll('**', '');

function htmlOf(line: string): string {
  const [, marks = '', heading = ''] = /^(#{1,6})\s+(.*)$/s.exec(line) ?? [];
  const text = (words: string) =>
    escaparHtml(words).replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>');
  if (marks) {
    const size = marks.length === 1 ? 22 : 17;
    return `<p style="font-size:${size}px;font-weight:700;margin:20px 0 6px">${text(heading)}</p>`;
  }
  const [, item] = /^\s*[-*]\s+(.*)$/s.exec(line) ?? [];
  if (item) return `<p style="margin:4px 0 4px 14px">• ${text(item)}</p>`;
  return line.trim() ? `<p style="margin:8px 0">${text(line)}</p>` : '';
}
