import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { changeMeeting, mergeRecaps, untagRecapEntity } from '../../backend/calls/recaps';
import { changeRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { remapShots } from '../../capture/screen';
import { escribirFecha, traducir } from '../../i18n';
import { RECAPS, useChangeItem } from '../../items/changes';
import { type Meeting, timeOfRecap } from '../../records/meeting';
import { cambioOptimista, mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import type { EntityFacet } from '../facets/facets';
import { askForSummary, trackServerSummary } from '../summary';

const without = (ids: readonly number[]) => (rows: Meeting[]) =>
  rows.filter(({ id }) => !ids.includes(id));

const MOMENT = { dateStyle: 'short', timeStyle: 'short' } as const;

/** What changes several recaps, or what they are about. */
export function useRecapChanges(workspaceId: string) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const { saveItem } = useChangeItem(workspaceId);
  return useMemo(() => {
    /** Those that can't be deleted come back; only when none can does this throw. */
    async function eliminar(ids: readonly number[]) {
      const outcomes = await Promise.allSettled(
        ids.map((id) => saveItem({ type: 'recap', id }, { gone: true })),
      );
      const failed = outcomes.filter((outcome) => outcome.status === 'rejected');
      if (failed.length === ids.length) throw failed[0]?.reason;
      if (failed.length > 0) mostrarError(traducir('No se pudieron eliminar algunos recaps'));
    }

    /** The ids come in the order of the recordings. Answers the id of the new recap. */
    async function fundir(ids: readonly number[]): Promise<number> {
      const merged = await changeRows(client, RECAPS, workspaceId, {
        apply: without(ids),
        save: () => mergeRecaps(workspaceId, [...ids], getToken()),
      }).catch((error) => {
        const words = textoDeError(error, traducir('No se pudieron fundir los recaps'));
        throw new Error(words, { cause: error });
      });
      if (!merged?.id) throw new Error(traducir('El merge no devolvió el recap nuevo'));
      const { id, name, offsets } = merged;
      // The new summary gives a title only to what is still called by its date.
      const date = escribirFecha(timeOfRecap(merged), MOMENT);
      if (date) await changeMeeting(id, { name: date }, getToken()).catch(() => {});
      await remapShots(
        id,
        ids.map((meetingId) => ({ meetingId, offsetSeconds: offsets?.[meetingId] ?? 0 })),
      );
      if (merged.resumen_en_servidor) {
        trackServerSummary({ meetingId: id, meetingName: name, getToken });
      } else askForSummary(id);
      return id;
    }

    const quitarDeTodos = ({ id, entityType }: EntityFacet) =>
      cambioOptimista({
        error: traducir('No se pudo quitar la categorización.'),
        guardar: () =>
          changeRows(client, RECAPS, workspaceId, {
            apply: (rows) =>
              rows.map((recap) => ({
                ...recap,
                entities: recap.entities?.filter(
                  (each) => each.id !== id || each.type !== entityType,
                ),
              })),
            save: () => untagRecapEntity(workspaceId, Number(id), getToken()),
          }),
      });

    return { eliminar, fundir, quitarDeTodos };
  }, [client, workspaceId, getToken, saveItem]);
}
