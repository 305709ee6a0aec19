import type { EntityTypeKey } from '../../records/entity';

/** The kinds of entities, in the order in which they are offered. */
export const ATLAS_LIST_TYPES = [
  'person',
  'organization',
  'project',
  'category',
  'entity',
] as const satisfies EntityTypeKey[];
