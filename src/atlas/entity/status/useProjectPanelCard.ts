import { useQuery } from '@tanstack/react-query';
import { useAuth } from '../../../backend/session';
import { panelDeProyectos } from '../../../items/move/panelDeProyectos';
import { isoDay } from '../../../records/days';
import type { KnowledgeEntity } from '../../../records/entity';

/** What the project panel tells of a project; no card where it doesn't know it, or can't be read. */
export function useProjectPanelCard(workspaceId: string, { id }: Pick<KnowledgeEntity, 'id'>) {
  const { getToken } = useAuth();
  const { data: panel } = useQuery(panelDeProyectos(workspaceId, getToken));
  const { proyectos = [], abandonados = [], digest, hoy = isoDay() } = panel ?? {};
  const card = [...proyectos, ...abandonados].find((one) => String(one.id) === String(id));
  return { tarjeta: card ?? null, renglonesDigest: digest?.por_tarjeta[String(id)] ?? [], hoy };
}
