import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  confirmarExternasDelTablero,
  resumenDeExternasDelTablero,
} from '../../backend/calls/boards';
import { useAuth } from '../../backend/session';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import type { Herramienta } from '../../records/task';
import { nombresDeHerramientas } from '../../taskPieces/tools';
import { Button } from '../../ui/Button';
import { textoDeError } from '../../ui/textoDeError';
import styles from './AvisoCambiosSinCompartir.module.css';
import {
  empujarTableroCompartido,
  type PendienteDeCompartir,
  usePendienteDeCompartir,
} from './unsharedChanges';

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

interface AvisoProps {
  herramientas: readonly Herramienta[];
  texto: string;
  error?: string | null;
  /** What is answered; the first is the usual one. */
  respuestas: readonly (readonly [label: string, answer: () => Promise<unknown>])[];
}

function Aviso({ herramientas, texto, respuestas }: AvisoProps) {
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const run = async (answer: () => Promise<unknown>) => {
    setBusy(true);
    setError(null);
    try {
      await answer();
    } catch (failure) {
      setError(textoDeError(failure, traducir('No se pudo guardar')));
    }
    setBusy(false);
  };
  return (
    <div role="status" className={styles.notice}>
      {herramientas.map((herramienta) => (
        <MarcaDeHerramienta key={herramienta} herramienta={herramienta} size={14} />
      ))}
      <p>
        {texto} {error && <span role="alert">{error}</span>}
      </p>
      {respuestas.map(([label, answer]) => (
        <Button key={label} size="sm" variant="quiet" disabled={isBusy} onClick={() => run(answer)}>
          {label}
        </Button>
      ))}
    </div>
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
      texto={traducir(
        'Tus cambios a este tablero todavía no les llegan a tus invitados: con las condiciones nuevas les compartiría tareas de {{herramientas}}. Las verían, pero no las podrían editar con tu cuenta.',
        { herramientas: nombresDeHerramientas(herramientas) },
      )}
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
    />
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
    client.setQueryData(queryKey, await confirmarExternasDelTablero(boardId, decision, getToken()));
  return (
    <Aviso
      herramientas={herramientas}
      texto={traducir(
        'Este tablero compartido ahora trae tareas de {{herramientas}}. Tus invitados las ven, pero no pueden editarlas con tu cuenta: sólo con la suya y si allá tienen permiso.',
        { herramientas: nombresDeHerramientas(herramientas) },
      )}
      respuestas={[
        [traducir('Entendido'), () => decide({ herramientas_confirmadas: herramientas })],
        [traducir('No incluirlas'), () => decide({ sin_externas: true })],
      ]}
    />
  );
}
