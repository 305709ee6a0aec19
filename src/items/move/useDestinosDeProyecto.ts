import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { ENTITIES, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { normalizarTipoDeEntidad } from '../../records/entity';
import { panelDeProyectos } from './panelDeProyectos';
import { type DestinoDeMover, frentesDelPanel, opcionesDeDestino } from './rules';

/** The workstreams and projects of a workspace; without the project panel, the projects alone. */
export function useDestinosDeProyecto(workspaceId: string | null): {
  destinos: DestinoDeMover[];
  cargando: boolean;
} {
  const { getToken } = useAuth();
  const { rows: entities } = useRows(ENTITIES, workspaceId);
  const { data: panel, isLoading } = useQuery({
    ...panelDeProyectos(workspaceId, getToken),
    enabled: workspaceId !== null,
  });
  const destinos = useMemo(() => {
    const proyectos = entities
      .filter(({ type, entity_type }) => normalizarTipoDeEntidad(type ?? entity_type) === 'project')
      .map(({ id, canonical_name: nombre }) => ({ id, nombre }));
    return opcionesDeDestino({ proyectos, frentes: frentesDelPanel(panel ?? {}) });
  }, [entities, panel]);
  return { destinos, cargando: isLoading };
}
