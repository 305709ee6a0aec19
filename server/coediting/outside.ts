import { z } from 'zod';
import type { CoeditedType } from '../../src/records/coediting';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { Channels } from '../realtime/channels';
import type { Services } from '../services';
import { channelOf, coeditedTypes, type Item, tellEditors, texts } from './items';
import { followOutsideTexts } from './transcripts';

/** Of a save: the texts that are what an editor shows, which the shared state has already. */
export const fromEditor = z.array(z.enum(coeditedTypes)).default([]);

/** For the rest of the transaction, such texts aren't taken for written outside. */
export async function writeAsEditor(db: Database, types: CoeditedType[]): Promise<void> {
  if (types.length === 0) return;
  await db.run(sql`select set_config('quorvanelle.editor', ${types.join()}, true)`);
}

interface Change {
  tabla: string;
  op: string;
  filas: number[];
}

/**
 * Tells open editors of texts that something else wrote. It goes by what the workspace is told of changed
 * rows, so that whoever writes a text needn't know who edits it.
 */
export function followOutsideWrites({ db, channels, background }: Services): void {
  channels.listenHere((channel, _event, payload) => {
    if (!channel.startsWith('ws-cambios-')) return;
    const { tabla, op, filas } = payload as Change;
    const types = coeditedTypes.filter((type) => texts[type].table === tabla);
    if (op !== 'UPDATE' || types.length === 0) return;
    background.run('co-editing', () => tellOfOutside(db, channels, types, filas));
  });
}

async function tellOfOutside(
  db: Database,
  channels: Channels,
  types: CoeditedType[],
  ids: number[],
): Promise<void> {
  const items = await db.many<Item>(sql`
    select distinct entity_type as type, entity_id as id from outside_texts
    where entity_type = any(${types}) and entity_id = any(${ids})`);
  for (const item of items) {
    if (item.type === 'document') channels.broadcast(channelOf(item), 'externo', {});
    if (item.type !== 'meeting_transcription') continue;
    const change = await followOutsideTexts(db, item);
    if (change) tellEditors(channels, item, change);
  }
}
