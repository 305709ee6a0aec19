import { type CoeditedType, channelOfItem } from '../../src/records/coediting';
import { sql } from '../database/sql';
import type { Channels } from '../realtime/channels';

export interface Item {
  type: CoeditedType;
  id: number;
}

/** Where the text of what is edited together is stored for everybody else. */
export const texts = {
  document: { table: 'documents', text: 'content' },
  meeting: { table: 'meetings', text: 'notes' },
  meeting_usernotes: { table: 'meetings', text: 'user_notes' },
  meeting_transcription: { table: 'meetings', text: 'transcription' },
} as const satisfies Record<CoeditedType, object>;

export const coeditedTypes = Object.keys(texts) as CoeditedType[];

/** Whose files it shows. */
export const ownerOf = ({ type, id }: Item) =>
  ({ type: type === 'document' ? 'document' : 'meeting', id }) as const;

export const isItem = ({ type, id }: Item) => sql`entity_type = ${type} and entity_id = ${id}`;

export const channelOf = ({ type, id }: Item) => channelOfItem(type, id);

/** What those who have it open haven't heard from each other. */
export const tellEditors = (channels: Channels, item: Item, change: Uint8Array): void =>
  channels.broadcast(channelOf(item), 'update', { u: Buffer.from(change).toString('base64') });

/** The item whose editors talk on a channel, or null for any other channel. */
export function itemOf(channel: string): Item | null {
  const [, type, id] = channel.match(/^yjs-(\w+)-(\d+)$/) ?? [];
  const known = coeditedTypes.find((one) => one === type);
  return known ? { type: known, id: Number(id) } : null;
}
