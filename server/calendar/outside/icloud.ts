/*
 * Reads and writes iCloud calendars over CalDAV, where an event lives in an iCalendar file at a
 * URL of its own. `openDav` makes the client with its login, and `openIcloud` builds on it:
 * reading parses files into events, and writing fetches a file, changes its text and puts it back
 * under the etag it was read with. An event's id is the URL of its file, followed by `#` and a day
 * for a changed repetition.
 */
import type { Settings } from '../../settings';
import { CalDav, type DavChanges, DavError } from './caldav';
import { sender } from './fetching';
import type { IcsReader } from './readIcs';
import { readFiles } from './reading';
import type { Remote, RemoteEvent } from './remote';
import { changedIcs, declinedIcs, icsLeavingOut, icsWithout, newIcs } from './writeIcs';

export interface IcloudLogin {
  appleId: string;
  /** One that was made for this application alone. */
  password: string;
}

export function openDav(settings: Settings, { appleId, password }: IcloudLogin): CalDav {
  const start = new URL(settings.icloudUrl);
  // The last two parts of the name: `dav.example.com` gives `example.com`. With the dot that
  // `isTheirs` puts before it, `p1.example.com` matches and `myexample.com` doesn't.
  const domain = start.hostname.split('.').slice(-2).join('.');
  const authorization = `Basic ${Buffer.from(`${appleId}:${password}`).toString('base64')}`;
  // Calendars are on other servers than the one that is asked first.
  const isTheirs = ({ protocol, port, hostname }: URL) =>
    protocol === start.protocol &&
    port === start.port &&
    (hostname === start.hostname || hostname.endsWith(`.${domain}`));
  return new CalDav(sender(settings), authorization, isTheirs);
}

export function openIcloud(settings: Settings, login: IcloudLogin, reader: IcsReader): Remote {
  const dav = openDav(settings, login);
  const [address = login.appleId] = reader.addresses;

  const contentsOf = (files: DavChanges['changed']) =>
    readFiles(
      files.map(({ url, etag, data }) => ({ id: url, etag, text: data })),
      reader,
    );
  const read = async (files: DavChanges['changed']) =>
    (await contentsOf(files)).flatMap((file) => file?.events ?? []);
  // A missing file is turned into a 404, which `remove` takes for done.
  const fileAt = async (url: string) => {
    const [file] = await dav.events(new URL('.', url), [url]);
    return file ?? Promise.reject(new DavError(404));
  };
  /** Anew with what it has become where somebody else was quicker. */
  async function edit(
    url: string,
    change: (text: string) => string | null,
  ): Promise<RemoteEvent[]> {
    // At most three attempts, and only status 412 leads to another. Each starts from the newest
    // text and etag, so `change` may run several times and must depend on nothing but the text it
    // gets. Where it gives null the file is deleted.
    for (let attempt = 0; ; attempt += 1) {
      const { etag, data } = await fileAt(url);
      const text = change(data);
      try {
        if (text === null) {
          await dav.delete(url, etag);
          return [];
        }
        await dav.put(url, text, etag);
        // Read again, since the file has a new etag now.
        return read([await fileAt(url)]);
      } catch (error) {
        if (!(isStatus(error, 412) && attempt < 2)) throw error;
      }
    }
  }

  return {
    hasWholeSeries: true,
    calendars: () => dav.calendars(settings.icloudUrl),
    async changes(calendar, mark) {
      // A mark that the server no longer accepts leads to a whole read below; other errors go on
      // to the caller.
      const forgotten = (error: unknown) => {
        if (error instanceof DavError && error.condition === 'valid-sync-token') return null;
        throw error;
      };
      const since = mark && (await dav.changes(calendar, mark).catch(forgotten));
      const { changed, deleted, syncToken } = since || (await dav.changes(calendar, null));
      const contents = await contentsOf(changed);
      // Files that were read are named in `gone` although they exist: `keepChanges` compares the
      // part before `#` and spares the ids in `events`, so just the vanished repetitions go.
      return {
        events: contents.flatMap((file) => file?.events ?? []),
        // What a file held before and holds no more is gone, too. One that can't be read keeps what it had.
        gone: [...deleted, ...changed.flatMap(({ url }, index) => (contents[index] ? url : []))],
        isWhole: !since,
        mark: syncToken,
      };
    },
    writing: {
      // The key names the file, so a repeated attempt meets the file of the first and reads it.
      async create(calendar, key, fields) {
        const { href: url } = new URL(`${key}.ics`, calendar);
        try {
          await dav.put(url, newIcs(key, fields, address));
        } catch (error) {
          // The answer to an earlier attempt was lost.
          if (!isStatus(error, 412)) throw error;
        }
        return read([await fileAt(url)]);
      },
      change(_, id, fields) {
        const [url, day] = partsOf(id);
        return edit(url, (text) => changedIcs(text, day, fields, address));
      },
      async leaveOut(_, id, repetition) {
        await edit(partsOf(id)[0], (text) => icsLeavingOut(text, repetition));
      },
      async remove(_, id) {
        const [url, day] = partsOf(id);
        try {
          // Without a day this gives null, and `edit` deletes the whole file. With one, only that
          // repetition is taken out of the text.
          await edit(url, (text) => day && icsWithout(text, day));
        } catch (error) {
          if (!isStatus(error, 404)) throw error;
        }
      },
      decline: (_, id) =>
        edit(partsOf(id)[0], (text) => declinedIcs(text, [login.appleId, ...reader.addresses])),
    },
  };
}

/** A file, and the day of the changed repetition in it. */
function partsOf(id: string): [url: string, day: string | null] {
  const [url = '', day = null] = id.split('#');
  return [url, day];
}

const isStatus = (error: unknown, status: number) =>
  error instanceof DavError && error.status === status;
