import { readingTime, type readMail, readPage } from './page';

/** What came with a clip of its page or mail: nobody has to fetch that. */
interface Sent {
  html?: string | null | undefined;
  /** The same as Markdown or plain words, where there is no HTML. */
  text?: string | null | undefined;
  /** All that somebody wanted of it. */
  selection?: string | null | undefined;
}

/** The columns that keep it, without what stands around a page's own text. */
export function bodyOf(
  { html, text, selection }: Sent,
  url: string,
  read: typeof readMail = readPage,
) {
  const page = html ? read(html, url) : null;
  const words = selection || page?.text || text || '';
  const length = words ? readingTime(words) : null;
  return {
    content_html: page?.html || null,
    content_md: page?.html ? null : (text ?? null),
    selection_md: selection || null,
    word_count: length?.words ?? null,
    reading_minutes: length?.minutes ?? null,
  };
}
