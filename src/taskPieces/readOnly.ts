import { traducir } from '../i18n';
import type { ScreenTask } from '../records/task';
import { motivoSoloLectura, type ReadOnlyReason } from '../records/taskReadOnly';

export const MENSAJES_SOLO_LECTURA: Record<ReadOnlyReason, string> = {
  compartida: traducir('De otro espacio: llega por una persona vinculada (sólo lectura)'),
  cerrada: traducir('Ya cerrada (sólo lectura)'),
  caida_clickup: traducir(
    'Se cayó la conexión con ClickUp: sólo lectura hasta volver a conectarla',
  ),
  caida_jira: traducir('Se cayó la conexión con Jira: sólo lectura hasta volver a conectarla'),
  caida_ajena_clickup: traducir(
    'La conexión con ClickUp del dueño del tablero se cayó (sólo lectura)',
  ),
  caida_ajena_jira: traducir('La conexión con Jira del dueño del tablero se cayó (sólo lectura)'),
  conectar_clickup: traducir('Tarea de ClickUp: para editarla conectá tu cuenta de ClickUp'),
  conectar_jira: traducir('Tarea de Jira: para editarla conectá tu cuenta de Jira'),
  sin_permiso_clickup: traducir('Tarea de ClickUp: tu cuenta de ClickUp no puede editarla'),
  sin_permiso_jira: traducir('Tarea de Jira: tu cuenta de Jira no puede editarla'),
  lector_clickup: traducir('Tarea de ClickUp (te compartieron el tablero para ver)'),
  lector_jira: traducir('Tarea de Jira (te compartieron el tablero para ver)'),
  clickup: traducir('Tarea de ClickUp (sólo lectura)'),
  jira: traducir('Tarea de Jira (sólo lectura)'),
  otro: traducir('Sólo lectura'),
};

/** Why a task can't be changed, in words; null where it can. */
export function textoSoloLectura(task: Partial<ScreenTask>): string | null {
  const motivo = motivoSoloLectura(task);
  return motivo && MENSAJES_SOLO_LECTURA[motivo];
}
