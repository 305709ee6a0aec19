import { useQuery, useQueryClient } from '@tanstack/react-query';
import {
  confirmarExternasDelTablero,
  resumenDeExternasDelTablero,
} from '../../backend/calls/boards';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { nombresDeHerramientas } from '../../taskPieces/tools';
import {
  empujarTableroCompartido,
  type PendienteDeCompartir,
  usePendienteDeCompartir,
} from '../boards/unsharedChanges';
import { Aviso } from './Aviso';

/**
 * Asks the owner of a shared board whether its guests may see the tasks of outside tools that it now
 * brings them. `boardId` is the server's.
 */
export function AvisoCambiosSinCompartir({ boardId }: { boardId: string }) {
  const pendiente = usePendienteDeCompartir(boardId);
  return pendiente ? (
    <SinGuardar boardId={boardId} pendiente={pendiente} />
  ) : (
    <YaCompartidas boardId={boardId} />
  );
}

interface SinGuardarProps {
  boardId: string;
  pendiente: PendienteDeCompartir;
}

function SinGuardar({ boardId, pendiente: { tablero, resumen } }: SinGuardarProps) {
  const { getToken } = useAuth();
  const herramientas = resumen?.herramientas ?? [];
  return (
    <Aviso
      herramientas={herramientas}
      respuestas={[
        [
          traducir('Compartirlas y guardar'),
          () => empujarTableroCompartido(boardId, tablero, getToken(), herramientas),
        ],
        [
          traducir('Guardar sin incluirlas'),
          async () => {
            await confirmarExternasDelTablero(boardId, { sin_externas: true }, getToken());
            await empujarTableroCompartido(boardId, tablero, getToken());
          },
        ],
      ]}
    >
      {traducir(
        'Tus cambios a este tablero todavía no les llegan a tus invitados: con las condiciones nuevas les compartiría tareas de {{herramientas}}. Las verían, pero no las podrían editar con tu cuenta.',
        { herramientas: nombresDeHerramientas(herramientas) },
      )}
    </Aviso>
  );
}

function YaCompartidas({ boardId }: { boardId: string }) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const queryKey = ['externas del tablero', boardId];
  const { data: resumen } = useQuery({
    queryKey,
    queryFn: () => resumenDeExternasDelTablero(boardId, getToken()),
    staleTime: 0,
  });
  if (!resumen?.hay || resumen.confirmadas || resumen.sinExternas) return null;
  const { herramientas } = resumen;
  const decide = async (decision: Parameters<typeof confirmarExternasDelTablero>[1]) =>
    showInReading(
      client,
      queryKey,
      await confirmarExternasDelTablero(boardId, decision, getToken()),
    );
  return (
    <Aviso
      herramientas={herramientas}
      respuestas={[
        [traducir('Entendido'), () => decide({ herramientas_confirmadas: herramientas })],
        [traducir('No incluirlas'), () => decide({ sin_externas: true })],
      ]}
    >
      {traducir(
        'Este tablero compartido ahora trae tareas de {{herramientas}}. Tus invitados las ven, pero no pueden editarlas con tu cuenta: sólo con la suya y si allá tienen permiso.',
        { herramientas: nombresDeHerramientas(herramientas) },
      )}
    </Aviso>
  );
}
