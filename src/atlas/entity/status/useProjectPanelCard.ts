import { useQuery } from '@tanstack/react-query';
import { useAuth } from '../../../backend/session';
import { panelDeProyectos } from '../../../items/move/panelDeProyectos';
import { isoDay } from '../../../records/days';
import type { KnowledgeEntity } from '../../../records/entity';

/**
 * What the project panel tells of a project, or of the watchlist that follows it; no card where it doesn't know it,
 * or can't be read.
 */
export function useProjectPanelCard(workspaceId: string, { id }: Pick<KnowledgeEntity, 'id'>) {
  const { getToken } = useAuth();
  const { data: panel } = useQuery(panelDeProyectos(workspaceId, getToken));
  const { proyectos = [], abandonados = [], digest, hoy = isoDay() } = panel ?? {};
  const isIt = (one: { id: number | string }) => String(one.id) === String(id);
  const all = [...proyectos, ...abandonados];
  const card = all.find(({ frente }) => frente?.miembros?.some(isIt)) ?? all.find(isIt) ?? null;
  return { tarjeta: card, renglonesDigest: digest?.por_tarjeta[String(card?.id)] ?? [], hoy };
}
