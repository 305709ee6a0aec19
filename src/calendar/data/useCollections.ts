/*
 * Flattens the calendars of the connected accounts into one list, and gives the hook that shows
 * them and changes their visibility or colour. Each row carries its account's id, address, name
 * and provider, so a caller needs no second lookup. A change hands `change` two things together:
 * how the rows look afterwards, and the backend call that saves it.
 */
import { useMemo } from 'react';
import {
  listCalendarAccounts,
  setCollectionColor,
  setCollectionVisible,
} from '../../backend/calls/calendar';
import { type List, rememberedRows, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import type { CalendarAccount, ServedCollection } from '../../records/calendar/event';
import { cambioOptimista } from '../../ui/kit';

/** A calendar of a connected account. */
export interface CalendarCollection extends ServedCollection {
  account_id: string;
  account_email: string | null;
  account_name: string;
  provider: CalendarAccount['provider'];
}

export const COLLECTIONS: List<CalendarCollection> = {
  name: 'calendar collections',
  // Two accounts with two and three calendars give five rows; an account without calendars adds
  // none.
  read: async (id, token) => (await listCalendarAccounts(id, token)).accounts.flatMap(calendarsOf),
  isUntold: true,
  memory: rememberedRows((id) => `qv_cal_collections_${id}`),
};

const calendarsOf = (account: CalendarAccount): CalendarCollection[] =>
  account.collections.map((collection) => ({
    ...collection,
    account_id: account.id,
    account_email: account.email,
    account_name: account.display_name || account.email || '',
    provider: account.provider,
  }));

export interface Collections {
  collections: readonly CalendarCollection[];
  toggleCollectionVisibility: (calendar: CalendarCollection) => void;
  handleSetCollectionColor: (calendar: CalendarCollection, colour: string) => void;
}

/** The person's connected calendars in a workspace. */
export function useCollections(workspaceId: string): Collections {
  const { getToken } = useAuth();
  const { rows: collections, change } = useRows(COLLECTIONS, workspaceId);
  // The two functions stay the same between renders until `change` or `getToken` does, so a new
  // list of rows doesn't replace them.
  const ways = useMemo(() => {
    const set = (id: string, fields: Partial<CalendarCollection>, save: () => Promise<unknown>) =>
      cambioOptimista({
        guardar: () =>
          change({
            // Only the row with this id becomes a new object; the others are passed on as they
            // are.
            apply: (rows) => rows.map((row) => (row.id === id ? { ...row, ...fields } : row)),
            save,
          }),
      });
    return {
      toggleCollectionVisibility({ id, is_visible }: CalendarCollection) {
        // Worked out once from the calendar passed in, so the row and the backend get the same
        // value.
        const visible = !is_visible;
        void set(id, { is_visible: visible }, () => setCollectionVisible(id, visible, getToken()));
      },
      handleSetCollectionColor({ id }: CalendarCollection, color: string) {
        void set(id, { color }, () => setCollectionColor(id, color, getToken()));
      },
    };
  }, [change, getToken]);
  return useMemo(() => ({ collections, ...ways }), [collections, ways]);
}
