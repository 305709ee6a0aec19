import { esDeTipo } from '../../entities/picker/kinds';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import type { Dimension } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
import { TIPO_DE_DIMENSION } from '../../taskPieces/ChipsDeEntidades';
import type { Opcion } from '../../ui/ListaDeOpciones';

export interface EntidadElegida {
  dim: Dimension;
  id: string;
  nombre: string;
}

const GRUPOS: Record<Dimension, string> = {
  proyecto: traducir('Proyectos'),
  persona: traducir('Personas'),
  org: traducir('Organizaciones'),
  etiqueta: traducir('Etiquetas'),
};

/** What can have a column or a row. The atlas comes by name: here those that are spoken of most come first. */
export const entidadesDe = (atlas: readonly KnowledgeEntity[], dim: Dimension): KnowledgeEntity[] =>
  atlas
    .filter((entity) => esDeTipo(entity, TIPO_DE_DIMENSION[dim]))
    .sort((a, b) => (b.occurrence_count ?? 0) - (a.occurrence_count ?? 0));

/** Entities of several kinds in one list: their ids name the dimension too. */
export function opcionesDe(
  dim: Dimension,
  entities: readonly { id: number | string; name: string; count?: number }[],
): Opcion<string>[] {
  const Icono = ICONOS_DE_TIPO[TIPO_DE_DIMENSION[dim]];
  return entities.map(({ id, name, count }) => ({
    id: `${dim}:${id}`,
    label: name,
    icon: <Icono size={13} />,
    count,
    grupo: GRUPOS[dim],
  }));
}

export const valorDe = (chosen: Pick<EntidadElegida, 'dim' | 'id'> | null): string | null =>
  chosen && `${chosen.dim}:${chosen.id}`;

export function elegida(value: string, options: readonly Opcion<string>[]): EntidadElegida | null {
  const at = value.indexOf(':');
  if (at < 0) return null;
  const nombre = options.find(({ id }) => id === value)?.label ?? '';
  return { dim: value.slice(0, at) as Dimension, id: value.slice(at + 1), nombre };
}
