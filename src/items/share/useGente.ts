import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import {
  cambiarPermisoDirecto,
  compartirConEmail,
  incluirArbol,
  listarGente,
  type OpcionesDeCompartir,
  revocarAcceso,
} from '../../backend/calls/sharing';
import { changeRows, type List, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { Colaborador, Permission, Recurso, RecursoId } from '../../records/sharing';
import { useCambioRapido } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import { ofrecerDevolver } from './ofrecerDevolver';

/** The people who have one thing directly. */
const genteDe = (recurso: Recurso): List<Colaborador> => ({
  name: `gente de ${recurso}`,
  read: (id, token) => listarGente(recurso, id, token),
  isUntold: true,
});

const GENTE: Record<Recurso, List<Colaborador>> = {
  document: genteDe('document'),
  meeting: genteDe('meeting'),
  board: genteDe('board'),
};

/**
 * The people who have something directly. What is done about one of them shows at once, and is put
 * back where the server refuses it. `error` is what there is to say about the last of it.
 */
export function useGente(recurso: Recurso, id: RecursoId | null) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const list = GENTE[recurso];
  const people = useRows(list, id === null ? null : String(id));
  const [error, setError] = useState('');
  const cambiarPermiso = useCambioRapido<Permission>(setError);

  /** A board may have come to the server only now. */
  async function invitar(email: string, options: OpcionesDeCompartir, idNow = id) {
    setError('');
    await changeRows(client, list, String(idNow), {
      save: () => compartirConEmail(recurso, idNow ?? '', email, options, getToken()),
      settle: (rows, added) => [...without(rows, added), added],
      readsLater: true,
    });
  }

  /** Answers whether the person still has it through a team. */
  async function quitar(person: Colaborador): Promise<boolean> {
    setError('');
    try {
      const { sigue_por_team } = await people.change({
        apply: (rows) => without(rows, person),
        save: () => revocarAcceso(recurso, id ?? '', person.user_id, getToken()),
      });
      ofrecerDevolver(recurso, person, invitar);
      return sigue_por_team;
    } catch (failure) {
      setError(textoDeError(failure, traducir('No se pudo quitar')));
      return false;
    }
  }

  const alternarPermiso = ({ user_id: userId, permission: from }: Colaborador) =>
    cambiarPermiso(userId, {
      from,
      to: from === 'view' ? 'edit' : 'view',
      show: (permission) =>
        people.show(`permission of ${userId}`, (rows) =>
          rows.map((each) => (each.user_id === userId ? { ...each, permission } : each)),
        ),
      save: (value) => cambiarPermisoDirecto(recurso, id ?? '', userId, value, getToken()),
      error: traducir('No se pudo cambiar el permiso'),
    });

  return {
    gente: people.rows,
    cargando: people.isPending && people.isFetching,
    /** Why the list can't be shown, as the server said it. */
    ilegible: people.error,
    /** Whoever got it with a folder or a team, or only to read it, invites nobody. */
    puedeInvitar: !(people.error instanceof ServerFunctionError && people.error.status === 403),
    error,
    setError,
    invitar,
    quitar,
    alternarPermiso,
    /** Documents: whether these people have what lies below, too. */
    incluirArbol: (include: boolean) =>
      people.change({
        save: () => incluirArbol(Number(id), include, getToken()),
        settle: (rows) => rows.map((person) => ({ ...person, include_tree: include })),
      }),
  };
}

const without = (people: readonly Colaborador[], { user_id }: Colaborador) =>
  people.filter((each) => each.user_id !== user_id);
