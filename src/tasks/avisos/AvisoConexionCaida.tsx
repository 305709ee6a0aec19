import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { Herramienta, ScreenTask } from '../../records/task';
import { abrirIntegraciones, nombreDeHerramienta } from '../../taskPieces/tools';
import { useTasksHost } from '../screen/contexts';
import { Aviso } from './Aviso';

/** Tells why tasks of an outside tool can only be read. */
export function AvisoConexionCaida({ tareas }: { tareas: readonly ScreenTask[] }) {
  const mayConnect = useMayIn(useTasksHost().workspaceId, 'write');
  return [...contarCaidas(tareas)].map(([herramienta, n]) => {
    const nombre = nombreDeHerramienta(herramienta);
    return (
      <Aviso
        key={herramienta}
        herramientas={[herramienta]}
        tono="error"
        respuestas={
          mayConnect
            ? [
                [
                  traducir('Volver a conectar {{nombre}}', { nombre }),
                  () => abrirIntegraciones(herramienta),
                ],
              ]
            : []
        }
      >
        {n === 1
          ? traducir(
              'Se cayó la conexión con {{nombre}}: una tarea queda en sólo lectura hasta que la vuelvas a conectar.',
              { nombre },
            )
          : traducir(
              'Se cayó la conexión con {{nombre}}: {{n}} tareas quedan en sólo lectura hasta que la vuelvas a conectar.',
              { nombre, n },
            )}
      </Aviso>
    );
  });
}

/** In the order in which the tools come up. */
function contarCaidas(tareas: readonly ScreenTask[]): Map<Herramienta, number> {
  const counts = new Map<Herramienta, number>();
  for (const { conexionCaida: tool } of tareas) {
    if (tool) counts.set(tool, (counts.get(tool) ?? 0) + 1);
  }
  return counts;
}
