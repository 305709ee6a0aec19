import type { TrashType } from '../../src/records/trash';
import { sql } from '../database/sql';
import { documents } from './documents';
import { entities } from './entities';
import { singleItems, type TrashKind } from './kind';

/** Everything that can go to the trash, by the name that requests use. */
export const trashKinds: Record<TrashType, TrashKind> = {
  document: documents,
  canvas: singleItems({
    table: 'canvases',
    list: 'canvases',
    announcedAs: 'canvases',
    name: sql`name`,
  }),
  meeting: singleItems({
    table: 'meetings',
    list: 'meetings',
    announcedAs: 'meetings',
    name: sql`name`,
  }),
  clip: singleItems({
    table: 'web_clips',
    list: 'clips',
    announcedAs: 'web_clips',
    name: sql`coalesce(nullif(title, ''), url)`,
  }),
  entity: entities,
};
