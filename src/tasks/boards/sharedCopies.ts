import { isRefusal, type ServerFunctionError } from '../../backend/caller';
import { eliminarTableroCompartido, listarTablerosPromovidos } from '../../backend/calls/boards';
import type { Token } from '../../backend/calls/request';
import { traducir } from '../../i18n';
import type { Tablero } from '../../records/board';
import { mostrarError } from '../../ui/kit';
import { empujarTableroCompartido } from './unsharedChanges';

interface Cambio {
  antes: readonly Tablero[];
  ahora: readonly Tablero[];
}

/**
 * Brings what others see of the user's boards in step with a change of the list. A refusal is told and left
 * at that; where the server fails it throws, and is to be called again with the same change.
 */
export async function actualizarCompartidos(
  workspaceId: string,
  { antes, ahora }: Cambio,
  token: Token,
): Promise<void> {
  const before = new Map(antes.map((board) => [board.id, JSON.stringify(board)]));
  const changed = ahora.filter((board) => before.get(board.id) !== JSON.stringify(board));
  const gone = antes.filter(({ id }) => !ahora.some((board) => board.id === id));
  if (changed.length + gone.length === 0) return;

  const shared = await listarTablerosPromovidos(workspaceId, token);
  const copyOf = ({ id }: Tablero) => shared.find(({ pref_id }) => pref_id === id)?.board_id;
  const follow = async (board: Tablero, change: (copyId: string) => Promise<unknown>) => {
    const copyId = copyOf(board);
    if (!copyId) return;
    try {
      await change(copyId);
    } catch (error) {
      if (!isRefusal(error)) throw error;
      console.error('[tableros]', error);
      contarRechazo(board, error);
    }
  };
  await Promise.all([
    ...changed.map((board) => follow(board, (id) => empujarTableroCompartido(id, board, token))),
    // Their guests would go on seeing tasks by a rule that nobody can change any more.
    ...gone.map((board) => follow(board, (id) => eliminarTableroCompartido(id, token))),
  ]);
}

function contarRechazo({ nombre: n }: Tablero, { code }: ServerFunctionError) {
  mostrarError(
    code === 'sin_alcance'
      ? traducir(
          'Sin condiciones, «{{n}}» mostraría todas las tareas del espacio: quienes lo tienen siguen viendo lo de antes.',
          { n },
        )
      : traducir('«{{n}}» se guardó acá, pero quienes lo tienen siguen viendo lo de antes.', { n }),
  );
}
