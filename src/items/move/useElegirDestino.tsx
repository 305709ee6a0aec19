import { type ReactNode, useMemo, useState } from 'react';
import { ENTITIES, useRows } from '../../backend/lists';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../../records/entity';
import { compararNombres } from '../../records/names';
import type { Ancla } from '../../ui/kit';
import type { DestinoDeMover } from './rules';
import { SelectorDeDestino } from './SelectorDeDestino';

export type EntidadElegida = { id: number | string; tipo: string; nombre: string };

interface PedidoDeDestino {
  ancla: Ancla;
  titulo?: string | null;
  /** The entities that the item is filed under already. */
  yaEn?: readonly (number | string | null | undefined)[];
  alElegir: (entidad: EntidadElegida) => void;
}

const ORDEN = ['project', 'organization', 'person'];

/** The entities under which things are filed: projects first, each kind by name. */
export function entidadesParaMover(
  entities: readonly KnowledgeEntity[],
  tipos: readonly string[] = ['project', 'organization'],
): EntidadElegida[] {
  const place = ({ tipo }: EntidadElegida) => (ORDEN.indexOf(tipo) + ORDEN.length) % ORDEN.length;
  return entities
    .filter(({ deleted_at, merged_into }) => !deleted_at && !merged_into)
    .map(({ id, canonical_name: nombre, type, entity_type }) => ({
      id,
      nombre,
      tipo: normalizarTipoDeEntidad(type ?? entity_type),
    }))
    .filter(({ nombre, tipo }) => nombre && tipos.includes(tipo))
    .sort((a, b) => place(a) - place(b) || compararNombres(a.nombre, b.nombre));
}

/** For "Proyecto u organización…" in the menu of an item: `abrir` it, and draw `elemento`. */
export function useElegirDestino(workspaceId: string | null): {
  abrir: (pedido: PedidoDeDestino) => void;
  elemento: ReactNode;
  abierto: boolean;
} {
  const [pedido, setPedido] = useState<PedidoDeDestino | null>(null);
  const { rows, isPending } = useRows(ENTITIES, pedido && workspaceId);
  const destinos = useMemo(
    (): DestinoDeMover[] =>
      entidadesParaMover(rows).map((entity) => ({
        ...entity,
        clave: `e:${entity.id}`,
        proyectos: [entity],
      })),
    [rows],
  );
  const elemento = pedido && (
    <SelectorDeDestino
      ancla={pedido.ancla}
      titulo={pedido.titulo}
      yaEn={pedido.yaEn}
      destinos={destinos}
      cargando={isPending}
      textoVacio={traducir('No hay proyectos ni organizaciones en este workspace')}
      onCerrar={() => setPedido(null)}
      onElegir={({ id, tipo, nombre }) => {
        setPedido(null);
        pedido.alElegir({ id, tipo, nombre });
      }}
    />
  );
  return { abrir: setPedido, elemento, abierto: pedido !== null };
}
