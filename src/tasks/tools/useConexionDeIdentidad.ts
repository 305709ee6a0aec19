import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { traducir } from '../../i18n';
import { HERRAMIENTAS } from '../../records/taskReadOnly';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { avisar, mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import { conectarIdentidad } from './conectarIdentidad';

/** Connects the user's own account of a tool wherever a task or board asks for it. */
export function useConexionDeIdentidad(workspaceId: string, recargar: () => unknown): void {
  const { getToken } = useAuth();
  useWindowEvents({
    async 'qv:conectar-identidad'({ herramienta }) {
      const tool = HERRAMIENTAS.find((each) => each === herramienta);
      if (!tool) return;
      const nombre = nombreDeHerramienta(tool);
      try {
        const { ok, error } = await conectarIdentidad(tool, workspaceId, getToken());
        if (ok) {
          const text = traducir(
            'Tu cuenta de {{nombre}} quedó conectada: las tareas que allá puedas editar ya se editan desde acá',
            { nombre },
          );
          avisar(text, { duracion: 6000 });
        } else {
          mostrarError(
            traducir('No se pudo conectar {{nombre}}: {{error}}', { nombre, error: error ?? '' }),
          );
        }
      } catch (error) {
        mostrarError(textoDeError(error, traducir('No se pudo iniciar la conexión')));
      }
      recargar();
    },
  });
}
