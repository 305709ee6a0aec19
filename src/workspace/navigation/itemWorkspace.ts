import { getItemWorkspaces } from '../../backend/calls/items';
import type { RowId } from '../../backend/events';
import { rememberedAmong } from '../../backend/workspace';
import type { Pedido } from './deepLink';

/** What belongs to a workspace and is opened by its number alone. */
const TIPOS = {
  'qv:chat-open-document': 'document',
  'qv:chat-open-recap': 'recap',
  'qv:open-clip': 'clip',
} as const;

export type Numerado = { type: (typeof TIPOS)[keyof typeof TIPOS]; id: RowId };

/** The item that an event opens, if it says nothing of its workspace. */
export function itemDeEvento(evento: string, detail: unknown): Numerado | null {
  const type = Object.hasOwn(TIPOS, evento) && TIPOS[evento as keyof typeof TIPOS];
  const { id } = (detail ?? {}) as { id?: RowId };
  return type && id !== undefined ? { type, id } : null;
}

/** An entity's, by its name, or a project's. */
type Pagina = { type: 'entidad' | 'workstream'; id: RowId };

function paginaDeEvento({ evento, detail }: Pedido): Pagina | null {
  const { id, nombre } = (detail ?? {}) as { id?: RowId; nombre?: string };
  if (evento === 'qv:abrir-en-atlas' && nombre) return { type: 'entidad', id: nombre };
  return evento === 'qv:abrir-workstream' && id ? { type: 'workstream', id } : null;
}

/**
 * Where a person has an item: where they are, if it is to be found there, too. Null where they have it nowhere, such as
 * what others share with them by a link, and where nobody can tell.
 */
export async function espacioDeItem({ type, id }: Numerado | Pagina): Promise<string | null> {
  const ids = await getItemWorkspaces(type, id).catch(() => []);
  return rememberedAmong(ids.map((id) => ({ id })))?.id ?? ids[0] ?? null;
}

/** For an address that names no workspace, such as one that was copied from the browser's bar. */
export async function enSuEspacio(pedido: Pedido): Promise<Pedido> {
  if (pedido.ws) return pedido;
  const item = itemDeEvento(pedido.evento, pedido.detail) ?? paginaDeEvento(pedido);
  return item ? { ...pedido, ws: await espacioDeItem(item) } : pedido;
}
