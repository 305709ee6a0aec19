import { listRecapActionItems } from '../../backend/calls/actionItems';
import type { List } from '../../backend/lists';
import { type ActionItem, orderProposals, type RecapLeftovers } from '../../records/actionItem';

/** What one recap left behind, as the only row of a list whose key is the recap's id. */
export const LEFTOVERS: List<RecapLeftovers> = {
  name: 'leftovers',
  read: async (recapId, token) => [await listRecapActionItems('', recapId, token)],
};

/** A row, with what is to be known of its recap where several are shown together. */
export interface ItemOfRecap extends ActionItem {
  meeting_id: string;
  meeting_name: string;
  meeting_at: string | null;
  can_edit: boolean;
}

/** The three lists in which action items are shown: what to confirm, what is a task, what seems to be one. */
export function splitItems<Row extends ActionItem>(rows: readonly Row[]) {
  return {
    candidatas: orderProposals(rows.filter(({ accepted, duplicate }) => !accepted && !duplicate)),
    aceptadas: rows.filter(({ accepted }) => accepted),
    yaExistian: rows.filter(({ accepted, duplicate }) => !accepted && duplicate),
  };
}
