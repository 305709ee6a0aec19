import type { ExternalStatus, StatusMap, SyncDirection } from '../../src/records/outsideTools';
import type { PlaceAddress } from './tool';

/** A list or project that takes part. */
export interface Place extends PlaceAddress {
  id: number;
  site_id: number;
  name: string;
  space_name: string | null;
  statuses: ExternalStatus[];
  status_map: StatusMap;
  sync_direction: SyncDirection;
  scope: 'all' | 'mine';
  default_since: string | null;
  entity_id: number | null;
  enabled_at: string | null;
  /** Changes up to then have been brought here. */
  read_until: string | null;
  /** How far a reading came that hasn't reached its end. */
  reading_at: string | null;
  read_at: string | null;
  compared_at: string | null;
}
