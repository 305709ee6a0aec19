import { canOpenBoard } from '../boards/rights';
import { refuse } from '../refusal';
import { allows, can, isUuid, type Right } from '../rights';
import { canOpen } from '../sharing/rights';

/** What somebody who joined a channel may do there, besides hearing it. */
export interface ChannelRight {
  /** Show that they are there. */
  presence: boolean;
  says(event: string): boolean;
}

/** With whose it is. */
export interface HeldRight extends ChannelRight {
  userId: string;
}

/** Where a record tells who looks at something. */
export const showsPeople = (channel: string): boolean => channel.startsWith('presence-');

type Asked = Parameters<Right>[0];
type ItemTable = 'documents' | 'meetings' | 'canvases' | 'boards';
type Rule = (id: string, asked: Asked) => Promise<ChannelRight>;

const onlyHears: ChannelRight = { presence: false, says: () => false };
/** Shows the server whether somebody looks at the page. */
const showsItself: ChannelRight = { presence: true, says: () => false };
/** That a text was written outside of its editors, the server alone can tell. */
const takesPart: ChannelRight = { presence: true, says: (event) => event !== 'externo' };
/** Who may read an item shows where they point and asks for its state, but changes nothing in it. */
const readerEvents = new Set(['awareness', 'pointer', 'sync-request']);
const readsAlong: ChannelRight = { presence: true, says: (event) => readerEvents.has(event) };

/** Each kind of channel by the prefix of its name; what follows is the id that it serves. */
const rules: Record<string, Rule> = {
  'ws-cambios-': members(onlyHears),
  'ws-recording-': members(takesPart),
  'pomodoro-': thatUser(onlyHears),
  'user-notify-': thatUser(showsItself),
  'rec-session-': thatUser(takesPart),
  'board-': (id, asked) => item('boards', id, asked),
  'canvas-': (id, asked) => item('canvases', id, asked),
  'yjs-': keyedItem({
    document: 'documents',
    meeting: 'meetings',
    meeting_usernotes: 'meetings',
    meeting_transcription: 'meetings',
  }),
  'presence-': keyedItem({
    board: 'boards',
    canvas: 'canvases',
    doc: 'documents',
    meeting: 'meetings',
  }),
};

/** Decides by the channel's name alone: what the client says about a channel being private counts for nothing. */
export async function channelRight(channel: string, asked: Asked): Promise<ChannelRight> {
  for (const [prefix, rule] of Object.entries(rules)) {
    if (channel.startsWith(prefix)) return rule(channel.slice(prefix.length), asked);
  }
  return refuse(403, 'Ese canal no existe.');
}

function members(right: ChannelRight): Rule {
  return async (workspaceId, asked) => {
    await can('read', workspaceId)(asked);
    return right;
  };
}

function thatUser(right: ChannelRight): Rule {
  return async (userId, asked) =>
    userId === asked.userId ? right : refuse(403, 'Ese canal es de otra persona.');
}

/** The item's kind stands before its id: "meeting-42". */
function keyedItem(tables: Record<string, ItemTable>): Rule {
  return async (key, asked) => {
    const end = key.indexOf('-');
    const table = new Map(Object.entries(tables)).get(key.slice(0, end));
    return table ? item(table, key.slice(end + 1), asked) : refuse(403, 'Ese canal no existe.');
  };
}

async function item(table: ItemTable, id: string, asked: Asked): Promise<ChannelRight> {
  const isId = table === 'boards' ? isUuid(id) : /^\d{1,15}$/.test(id);
  if (!isId) return refuse(403, 'Ese canal no existe.');
  const may = (act: 'read' | 'write') =>
    table === 'boards' ? canOpenBoard(act, id) : canOpen(act, table, Number(id));
  await may('read')(asked);
  return (await allows(may('write'), asked)) ? takesPart : readsAlong;
}
