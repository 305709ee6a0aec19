import { createHash } from 'node:crypto';
import type { Settings } from '../../settings';
import { ToolError } from '../../tools/ask';
import { fetchFile, sender } from './fetching';
import type { IcsReader } from './readIcs';
import { readFiles } from './reading';
import type { Remote } from './remote';

const NO_CALENDAR = 'En esa dirección no hay un calendario.';

/** The address of a calendar that somebody typed or pasted. */
export function feedAddress(typed: string): string {
  const address = typed.trim().replace(/^webcals?:/i, 'https:');
  const isWeb = URL.canParse(address) && /^https?:$/.test(new URL(address).protocol);
  if (!isWeb) throw new ToolError('rechazo', NO_CALENDAR);
  return new URL(address).href;
}

/** A calendar at a plain address, which is only read. */
export function openSubscription(settings: Settings, url: string, reader: IcsReader): Remote {
  const send = sender(settings);
  const read = async (text: string) => {
    const [content] = await readFiles([{ text }], reader);
    return content ?? Promise.reject(new ToolError('rechazo', NO_CALENDAR));
  };
  return {
    hasWholeSeries: true,
    async calendars() {
      const file = await fetchFile(send, url, null);
      const { name, color } = await read(file?.text ?? '');
      const feed = { external_id: 'feed', name: name ?? new URL(url).hostname, color };
      return { calendars: [{ ...feed, can_write: false }], isWhole: true };
    },
    async changes(_, mark) {
      const unchanged = { events: [], gone: [], isWhole: false, mark };
      const [etag, content] = mark?.split('\n') ?? [];
      const file = await fetchFile(send, url, etag || null);
      if (!file) return unchanged;
      const hash = createHash('sha256').update(file.text).digest('base64url');
      const newMark = `${file.headers.get('etag') ?? ''}\n${hash}`;
      if (hash === content) return { ...unchanged, mark: newMark };
      const { events } = await read(file.text);
      // Servers in trouble answer so, and a calendar that people keep is hardly ever without anything.
      if (events.length === 0 && mark) {
        throw new ToolError(
          'ocupada',
          'El calendario llegó vacío: se muestra lo último que tenía.',
        );
      }
      return { events, gone: [], isWhole: true, mark: newMark };
    },
  };
}
