import { sincronizar } from '../../backend/calls/outsideTools';
import type { Token } from '../../backend/calls/request';
import { traducir } from '../../i18n';
import type { Herramienta } from '../../records/task';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { mostrarError } from '../../ui/kit';

/** Takes a task to the list or project that was chosen for it, and tells when the tool doesn't want it. */
export async function llevarAHerramienta(
  herramienta: Herramienta,
  task: { title: string; workspaceId: string },
  token: Token,
): Promise<void> {
  try {
    const reply = await sincronizar[herramienta](task.workspaceId, token);
    const own = `${task.title}: `;
    const error = reply?.stats.errors.find((each) => each.startsWith(own));
    if (!error) return;
    const detalle = traducir(error.slice(own.length));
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
