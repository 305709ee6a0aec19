import type { KnowledgeEntity } from '../../records/entity';

/** How much is left of an unconfirmed entity: half of it goes with every 40 days on which nobody names it. */
export const shadowFade = ({
  dias_activos_sin_mencion: days = 0,
}: Pick<KnowledgeEntity, 'dias_activos_sin_mencion'>): number => 0.5 ** (days / 40);
