import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback, useMemo, useState } from 'react';
import {
  cambiarPermisoDirecto,
  compartirConEmail,
  listarGente,
  type OpcionesDeCompartir,
  revocarAcceso,
} from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { Colaborador, Permission, Recurso, RecursoId } from '../../records/sharing';
import { useCambioRapido } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';

const NADIE: readonly Colaborador[] = [];

/**
 * The people who have something directly. What is done about one of them shows at once, and is put
 * back where the server refuses it. `error` is what there is to say about the last of it.
 */
export function useGente(recurso: Recurso, id: RecursoId | null) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const queryKey = useMemo(() => ['gente', recurso, String(id)], [recurso, id]);
  const {
    data,
    isLoading,
    error: unreadable,
  } = useQuery<readonly Colaborador[]>({
    queryKey,
    queryFn: () => listarGente(recurso, id ?? '', getToken()),
    enabled: id !== null,
    // Asked anew each time that the dialog opens, and then changed here.
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
    retry: false,
  });
  const [error, setError] = useState('');
  const cambiarPermiso = useCambioRapido<Permission>(setError);
  const change = useCallback(
    (next: (people: readonly Colaborador[]) => readonly Colaborador[]) =>
      client.setQueryData<readonly Colaborador[]>(queryKey, (people = NADIE) => next(people)),
    [client, queryKey],
  );

  /** A board may have come to the server only now: its list is read then. */
  async function invitar(email: string, options: OpcionesDeCompartir, idNow = id) {
    setError('');
    const added = await compartirConEmail(recurso, idNow ?? '', email, options, getToken());
    if (idNow !== id) {
      await client.invalidateQueries({ queryKey: ['gente', recurso, String(idNow)] });
      return;
    }
    change((people) => [...people.filter(({ user_id }) => user_id !== added.user_id), added]);
  }

  /** Answers whether the person still has it through a team. */
  async function quitar(person: Colaborador): Promise<boolean> {
    const place = (data ?? NADIE).indexOf(person);
    setError('');
    change((people) => people.filter(({ user_id }) => user_id !== person.user_id));
    try {
      return (await revocarAcceso(recurso, id ?? '', person.user_id, getToken())).sigue_por_team;
    } catch (failure) {
      change((people) => people.toSpliced(place, 0, person));
      setError(textoDeError(failure, traducir('No se pudo quitar')));
      return false;
    }
  }

  const alternarPermiso = ({ user_id: userId, permission: from }: Colaborador) =>
    cambiarPermiso(userId, {
      from,
      to: from === 'view' ? 'edit' : 'view',
      show: (permission) =>
        change((people) =>
          people.map((each) => (each.user_id === userId ? { ...each, permission } : each)),
        ),
      save: (value) => cambiarPermisoDirecto(recurso, id ?? '', userId, value, getToken()),
      error: traducir('No se pudo cambiar el permiso'),
    });

  return {
    gente: data ?? NADIE,
    cargando: isLoading,
    /** Why the list can't be shown, as the server said it. */
    ilegible: unreadable,
    error,
    setError,
    change,
    invitar,
    quitar,
    alternarPermiso,
  };
}
