import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { useAuth } from '../../backend/session';
import { creacionesDe } from './crear';
import { entidadesDe } from './indice';
import { nombresDe } from './nombres';

/** What can be made out of a text by whoever doesn’t search with it. */
export function useCreaciones(workspaceId: string, texto: string) {
  const { getToken } = useAuth();
  const { data: names } = useQuery(nombresDe(workspaceId, getToken));
  const entidades = useMemo(() => names && entidadesDe(names), [names]);
  return useMemo(() => creacionesDe(texto, entidades), [texto, entidades]);
}
