import { sincronizar } from '../../backend/calls/outsideTools';
import type { Token } from '../../backend/calls/request';
import { serverId } from '../../backend/madeHere';
import { traducir } from '../../i18n';
import type { Herramienta } from '../../records/task';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { mostrarError } from '../../ui/kit';
import { rechazoDe } from './rechazoDe';

/** Takes a task to the list or project that was chosen for it, and tells when the tool doesn't want it. */
export async function llevarAHerramienta(
  herramienta: Herramienta,
  task: { id: number | string; title: string; workspaceId: string },
  token: Token,
): Promise<void> {
  try {
    const tareas = [Number(await serverId(task.id))];
    const reply = await sincronizar[herramienta](task.workspaceId, token, { tareas });
    const detalle = rechazoDe(task.title, reply?.stats.errors ?? []);
    if (!detalle) return;
    mostrarError(
      herramienta === 'clickup'
        ? traducir('ClickUp no aceptó el cambio de lista: {{detalle}}', { detalle })
        : traducir('Jira no aceptó el cambio de proyecto: {{detalle}}', { detalle }),
    );
  } catch (error) {
    console.error(`[Tasks] ${herramienta} move sync:`, error);
    mostrarError(
      traducir('No se pudo sincronizar con {{nombre}}; se reintenta sola en unos minutos', {
        nombre: nombreDeHerramienta(herramienta),
      }),
    );
  }
}
