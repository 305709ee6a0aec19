import type { KnowledgeEntity } from '../../records/entity';
import type { SugerenciaDeEntidad } from '../../records/entitySuggestions';
import { esDeTipo, type TipoDeSelector } from './kinds';
import { coincide, esExactamente, exactasPrimero, probablesNoNombradas } from './matching';

export type FilaDelSelector =
  | { clase: 'sugerida'; entidad: KnowledgeEntity; sugerencia: SugerenciaDeEntidad }
  | { clase: 'ninguna' }
  | { clase: 'entidad' | 'probable'; entidad: KnowledgeEntity }
  | { clase: 'crear'; nombre: string };

interface Pedido {
  tipo: TipoDeSelector;
  query: string;
  entidades: readonly KnowledgeEntity[];
  /** Takes the place of the workspace's entities, whatever kind they are. */
  opciones?: readonly KnowledgeEntity[] | undefined;
  sugerencias?: readonly SugerenciaDeEntidad[];
  probables?: readonly KnowledgeEntity[];
  /** Nobody or nothing is a choice too. */
  conNinguna: boolean;
  puedeCrear: boolean;
}

const MOST = { sugeridas: 2, entidades: 40, probables: 6 };

/** What the picker offers for what was typed, in the order in which it shows. */
export function filasDelSelector({
  tipo,
  query: typed,
  entidades,
  opciones,
  sugerencias = [],
  probables = [],
  conNinguna,
  puedeCrear,
}: Pedido): FilaDelSelector[] {
  const query = typed.trim();
  const all = opciones ?? entidades;
  const sugeridas = query ? [] : sugeridasDe(sugerencias, all, tipo);
  const isSuggested = new Set(sugeridas.map(({ entidad }) => String(entidad.id)));

  const own = (opciones ?? entidades.filter((entity) => esDeTipo(entity, tipo))).filter(
    (entity) =>
      !esSincronizadoExterno(tipo, entity) &&
      !isSuggested.has(String(entity.id)) &&
      coincide(entity, query),
  );
  const likely = opciones
    ? []
    : probablesNoNombradas(entidades, probables, (entity) => esDeTipo(entity, tipo)).filter(
        (entity) => coincide(entity, query),
      );
  const isTaken = [...all, ...likely].some((entity) => esExactamente(entity, query));

  return [
    ...sugeridas,
    ...(conNinguna && !query ? [{ clase: 'ninguna' as const }] : []),
    ...exactasPrimero(own, query)
      .slice(0, MOST.entidades)
      .map((entidad) => ({ clase: 'entidad' as const, entidad })),
    ...likely.slice(0, MOST.probables).map((entidad) => ({ clase: 'probable' as const, entidad })),
    ...(puedeCrear && query && !isTaken ? [{ clase: 'crear' as const, nombre: query }] : []),
  ];
}

/** Projects that mirror an outside tool come and go with the task's place there. */
export const esSincronizadoExterno = (tipo: TipoDeSelector, entity: KnowledgeEntity): boolean =>
  tipo === 'project' && Boolean(entity.external_source);

function sugeridasDe(
  sugerencias: readonly SugerenciaDeEntidad[],
  entities: readonly KnowledgeEntity[],
  tipo: TipoDeSelector,
) {
  return sugerencias
    .map((sugerencia) => {
      const known = entities.find(({ id }) => String(id) === String(sugerencia.id));
      const entidad = known ?? {
        id: sugerencia.id,
        canonical_name: sugerencia.name,
        type: tipo,
      };
      return { clase: 'sugerida' as const, entidad, sugerencia };
    })
    .filter(({ entidad }) => !esSincronizadoExterno(tipo, entidad))
    .slice(0, MOST.sugeridas);
}

/** The row that Enter takes before anybody moved: nobody is only chosen on purpose. */
export const filaInicial = (rows: readonly FilaDelSelector[]): number =>
  Math.max(
    0,
    rows.findIndex(({ clase }) => clase !== 'ninguna'),
  );
