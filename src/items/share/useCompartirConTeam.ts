import { useState } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import { compartirConTeam, type OpcionesDeTeam, quitarDeTeam } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { entreComillas, traducir } from '../../i18n';
import type { Permission, Recurso, RecursoId, Team, TeamDeRecurso } from '../../records/sharing';
import { ofrecerDeshacer, useCambioRapido } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import type { useTeamsDeRecurso } from './useTeamsDeRecurso';

export interface ConTeams {
  recurso: Recurso;
  /** Absent for a board that isn't on the server yet. */
  recursoId: RecursoId | null;
  /** Documents: with what lies below. */
  incluirArbol?: boolean | undefined;
  /** Brings something to the server and answers its id there. */
  prepararRecurso?: (() => Promise<RecursoId | null>) | undefined;
  /** Runs before something on the server is shared; what it throws keeps it from being shared. */
  antesDeCompartir?: (() => Promise<unknown>) | undefined;
}

/** What a board's owner is asked before a team gets it. */
export interface PorConfirmar {
  code: 'sin_alcance' | 'con_externas';
  mensaje: string;
  opciones: Pick<OpcionesDeTeam, 'confirmarTodo' | 'confirmarExternas'>;
}

/** What can be done with the teams that have something. */
export function useCompartirConTeam(
  { recurso, recursoId, incluirArbol = true, prepararRecurso, antesDeCompartir }: ConTeams,
  { cambiar, mostrar }: Pick<ReturnType<typeof useTeamsDeRecurso>, 'cambiar' | 'mostrar'>,
) {
  const { getToken } = useAuth();
  const [ocupado, setOcupado] = useState('');
  const [error, setError] = useState('');
  const [porConfirmar, setPorConfirmar] = useState<PorConfirmar | null>(null);
  const cambiarPermiso = useCambioRapido<Permission>(setError);
  const tree = recurso === 'document' ? { incluirArbol } : {};

  /** Answers whether the team has it now. */
  async function compartir(
    { id, nombre, miembros }: Team,
    permiso: Permission,
    confirmed: PorConfirmar['opciones'] = {},
  ): Promise<boolean> {
    setOcupado('compartir');
    setError('');
    setPorConfirmar(null);
    try {
      if (recursoId !== null) await antesDeCompartir?.();
      const thing = recursoId ?? (await prepararRecurso?.()) ?? null;
      if (thing === null) throw new Error(traducir('No se pudo preparar para compartir.'));
      const include_tree = recurso === 'document' && incluirArbol;
      const row = {
        team_id: id,
        nombre,
        miembros,
        permission: permiso,
        include_tree,
        es_mio: true,
      };
      const options = { permiso, ...tree, ...confirmed };
      await cambiar(
        {
          save: () => compartirConTeam(id, recurso, thing, options, getToken()),
          settle: (rows) => [...without(rows, row), row],
        },
        thing,
      );
      return true;
    } catch (failure) {
      const mensaje = textoDeError(failure, traducir('No se pudo compartir'));
      const code = failure instanceof ServerFunctionError ? failure.code : undefined;
      if (code === 'sin_alcance' || code === 'con_externas') {
        setPorConfirmar({ code, mensaje, opciones: confirmed });
      } else setError(mensaje);
      return false;
    } finally {
      setOcupado('');
    }
  }

  const alternarPermiso = ({ team_id: team, permission: from }: TeamDeRecurso) =>
    cambiarPermiso(team, {
      from,
      to: from === 'view' ? 'edit' : 'view',
      show: (permission) =>
        mostrar(`permission of ${team}`, (rows) =>
          rows.map((each) => (each.team_id === team ? { ...each, permission } : each)),
        ),
      save: (permiso) => compartirConTeam(team, recurso, recursoId ?? '', { permiso }, getToken()),
      error: traducir('No se pudo cambiar el permiso'),
    });

  async function quitar(row: TeamDeRecurso) {
    const { team_id: id, nombre, permission: permiso, include_tree } = row;
    setOcupado(id);
    setError('');
    try {
      await cambiar({
        save: () => quitarDeTeam(id, recurso, recursoId ?? '', getToken()),
        settle: (rows) => without(rows, row),
      });
      if (row.es_mio) {
        const before = recurso === 'document' ? { incluirArbol: include_tree } : {};
        ofrecerDeshacer({
          message: `${traducir('Ya no está compartido con')} ${entreComillas(nombre)}`,
          onUndo: () =>
            cambiar({
              save: () =>
                compartirConTeam(id, recurso, recursoId ?? '', { permiso, ...before }, getToken()),
              settle: (rows) => [...without(rows, row), row],
            }),
        });
      }
    } catch (failure) {
      setError(textoDeError(failure, traducir('No se pudo quitar')));
    }
    setOcupado('');
  }

  return {
    ocupado,
    error,
    porConfirmar,
    olvidar: () => {
      setError('');
      setPorConfirmar(null);
    },
    compartir,
    alternarPermiso,
    quitar,
  };
}

const without = (rows: readonly TeamDeRecurso[], { team_id }: TeamDeRecurso) =>
  rows.filter((each) => each.team_id !== team_id);
