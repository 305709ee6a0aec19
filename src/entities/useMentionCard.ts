import { upsertKnowledge } from '../backend/calls/atlas';
import type { Token } from '../backend/calls/request';
import { notifyDataChanged } from '../backend/dataChanged';
import { abrirEnAtlas, entidadesDelWorkspace, olvidarEntidades } from '../backend/entities';
import { useAuth } from '../backend/session';
import { useWorkspace } from '../backend/workspace';
import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../records/entity';
import type { ResumenDeEntidad } from '../records/entitySummary';
import { limpiarNombre } from '../records/names';
import { findEntity } from './findEntity';
import { resumenDeEntidad } from './resumenDeEntidad';

export type Mencion = {
  nombre: string;
  /** Any word for a type that stored data holds. */
  tipo?: string;
  id?: number | string | null;
  /** Whether the atlas has it, where that is known. */
  existe?: boolean;
};

/** The atlas may have it under this name, but couldn't be asked or didn't say. */
export const DESCONOCIDA = 'desconocida';
export const SIN_FICHA = 'sin-ficha';

/** Whoever had to wait longer for a new page has gone on with something else. */
const OPENS_WITHIN_MS = 5_000;

/** How long a page that was made a moment ago takes to be found. */
const UNTIL_FOUND_MS = 900;

export function useMentionCard(mencion: Mencion) {
  return useMentionActions()(mencion);
}

/** For who learns only later what is mentioned. */
export function useMentionActions() {
  const { getToken } = useAuth();
  const { selectedWorkspaceId } = useWorkspace();
  return (mencion: Mencion) => mentionActions(selectedWorkspaceId, getToken, mencion);
}

/** What can be known of, and done with, an entity that is mentioned by name. */
function mentionActions(
  workspaceId: string | null,
  getToken: () => Token,
  { nombre: name, tipo, id, existe }: Mencion,
) {
  const nombre = limpiarNombre(name);

  async function resolver(): Promise<KnowledgeEntity | typeof DESCONOCIDA | typeof SIN_FICHA> {
    if (existe === false) return SIN_FICHA;
    try {
      const entity = findEntity(await entidadesDelWorkspace(workspaceId, getToken()), {
        id,
        nombre,
      });
      return entity ?? (existe ? DESCONOCIDA : SIN_FICHA);
    } catch {
      return DESCONOCIDA;
    }
  }

  async function resumen({ id }: KnowledgeEntity): Promise<ResumenDeEntidad | null> {
    if (!id || !workspaceId) return null;
    return resumenDeEntidad(workspaceId, id, getToken()).catch(() => null);
  }

  /** So that the card opens with everything in it. */
  async function precargar() {
    const entity = await resolver();
    if (typeof entity === 'object') await resumen(entity);
  }

  async function abrir(): Promise<'abierta' | typeof SIN_FICHA> {
    const entity = await resolver();
    if (entity === SIN_FICHA) return SIN_FICHA;
    abrirEnAtlas((typeof entity === 'object' && entity.canonical_name) || nombre);
    return 'abierta';
  }

  /** Gives it a page and opens that. Answers whether it worked. */
  async function crear(): Promise<boolean> {
    if (!nombre || !workspaceId) return false;
    const entity = { canonical_name: nombre, type: normalizarTipoDeEntidad(tipo) };
    const asked = Date.now();
    try {
      await upsertKnowledge(workspaceId, [entity], getToken());
    } catch {
      return false;
    }
    olvidarEntidades(workspaceId);
    notifyDataChanged('entity', workspaceId);
    if (Date.now() - asked < OPENS_WITHIN_MS) abrirEnAtlas(nombre);
    return true;
  }

  /** Opens a page that somebody else is making. */
  function abrirPronto() {
    if (workspaceId) olvidarEntidades(workspaceId);
    setTimeout(() => abrirEnAtlas(nombre), UNTIL_FOUND_MS);
  }

  return { nombre, resolver, resumen, precargar, abrir, crear, abrirPronto };
}
