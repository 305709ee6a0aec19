import { type QueryKey, useQuery, useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { NoSePudoLeer } from '../../ui/kit';
import { CajaDeGrupo, FilaCargando } from '../Grupo';
import { COMPARTIDOS } from '../listas';
import { useAccionEnCurso } from '../useAccionEnCurso';
import styles from './SharedModal.module.css';
import type { DeSeccion } from './tipos';

/** A list that belongs to the open workspace, read anew each time that its section is entered. */
export function useDelEspacio<Data>(
  nombre: string,
  workspaceId: string,
  read: (workspaceId: string, token: string | null) => Promise<Data>,
) {
  const { getToken } = useAuth();
  const queryKey: QueryKey = [...COMPARTIDOS, nombre, workspaceId];
  return useQuery({
    queryKey,
    queryFn: () => read(workspaceId, getToken()),
    enabled: workspaceId !== '',
    staleTime: 0,
  });
}

/** Runs what a row asks for, one at a time, and reads everything that is shared anew. */
export function useAccionDeFila({ setError }: Pick<DeSeccion, 'setError'>) {
  const client = useQueryClient();
  const { ocupado, hecho, correr } = useAccionEnCurso(setError);
  const releer = () => client.invalidateQueries({ queryKey: COMPARTIDOS });
  const accion = (clave: string, fallo: string, run: () => Promise<unknown>) => {
    const runAndRead = async () => {
      await run();
      await releer();
    };
    return correr(clave, runAndRead, { fallo });
  };
  return { ocupado, hecho, accion, releer };
}

interface ListaProps {
  consulta: { isLoading: boolean; error: unknown; data: unknown; refetch?: () => unknown };
  filtro: string;
  vacio: string;
  children: readonly ReactNode[];
}

/** Says that there is nothing only where that is known. */
export function Lista({ consulta, filtro, vacio, children }: ListaProps) {
  if (consulta.isLoading) return <FilaCargando />;
  const isEmpty = children.length === 0;
  return (
    <>
      {Boolean(consulta.error) && (
        <NoSePudoLeer
          texto={traducir('No se pudo cargar.')}
          error={consulta.error}
          onReintentar={consulta.refetch}
        />
      )}
      {isEmpty && !consulta.error && (
        <p className={styles.empty}>{filtro ? traducir('Nada coincide con el filtro') : vacio}</p>
      )}
      {!isEmpty && <CajaDeGrupo>{children}</CajaDeGrupo>}
    </>
  );
}
