import { sendWindowEvent } from '../backend/windowEvents';
import { traducir } from '../i18n';
import type { Herramienta } from '../records/task';

export const NOMBRES_DE_HERRAMIENTA: Record<Herramienta, string> = {
  clickup: 'ClickUp',
  jira: 'Jira',
};

export const nombreDeHerramienta = (herramienta: string): string =>
  NOMBRES_DE_HERRAMIENTA[herramienta as Herramienta] ?? herramienta;

export const nombresDeHerramientas = (herramientas: readonly string[]): string =>
  herramientas.map(nombreDeHerramienta).join(traducir(' y '));

/** Every status of an outside tool belongs to one of these; one without a category is still to do. */
export const CATEGORIAS_EXTERNAS = [
  { key: 'pendiente', label: traducir('Por hacer') },
  { key: 'en_curso', label: traducir('En curso') },
  { key: 'hecha', label: traducir('Hecha') },
] as const;

/** Asks for the user's own account of a tool, with which they may change what others share. */
export const pedirConexionDeIdentidad = (herramienta: Herramienta) =>
  sendWindowEvent('qv:conectar-identidad', { herramienta });

export const abrirIntegraciones = (herramienta: Herramienta | 'picker') =>
  sendWindowEvent('qv:open-workspace-settings', { tab: 'integrations', view: herramienta });
