import type { CambioDeLugar } from '../../backend/calls/outsideTools';
import { traducir } from '../../i18n';
import { compararNombres } from '../../records/names';
import type { CuentaExterna, LugarExterno, SyncStats } from '../../records/outsideTools';
import { searchBy } from '../../records/search';
import type { Herramienta } from '../../records/task';

const conLugares = (
  accounts: readonly CuentaExterna[],
  change: (place: LugarExterno) => LugarExterno,
): CuentaExterna[] =>
  accounts.map((account) => ({
    ...account,
    ...(account.lists ? { lists: account.lists.map(change) } : {}),
    ...(account.projects ? { projects: account.projects.map(change) } : {}),
  }));

/** What takes no part, or only brings tasks here, can't take new ones. */
export const conLugar = (
  accounts: readonly CuentaExterna[],
  id: number,
  cambio: CambioDeLugar,
): CuentaExterna[] =>
  conLugares(accounts, (place) => {
    if (place.id !== id) return place;
    const takesNone = cambio.sync_enabled === false || cambio.sync_direction === 'in';
    return { ...place, ...cambio, ...(takesNone ? { is_default_target: false } : {}) };
  });

/** One takes the new tasks, or none. */
export const conPorDefecto = (accounts: readonly CuentaExterna[], id: number): CuentaExterna[] =>
  conLugares(accounts, (place) => ({
    ...place,
    is_default_target: place.id === id && !place.is_default_target,
  }));

const TOLD = 3;

/** What a round did, in words. */
export function resultadoDe(
  stats: Partial<SyncStats> | undefined,
  herramienta: Herramienta,
): { mensaje: string; error: string | null } {
  const { pulled_new = 0, pulled_upd = 0, pushed_new = 0, pushed_upd = 0 } = stats ?? {};
  const { conflicts = 0, errors = [] } = stats ?? {};
  const mensaje = [
    traducir('Sincronizado · ↓{{bajadas}} ↑{{subidas}}', {
      bajadas: pulled_new + pulled_upd,
      subidas: pushed_new + pushed_upd,
    }),
    conflicts > 0 && traducir('{{n}} conflicto(s)', { n: conflicts }),
  ]
    .filter(Boolean)
    .join(' · ');
  if (errors.length === 0) return { mensaje, error: null };
  const detalle = errors.slice(0, TOLD).map(enSuIdioma).join(' · ');
  const told = { n: errors.length, detalle: errors.length > TOLD ? `${detalle}…` : detalle };
  return {
    mensaje,
    error:
      herramienta === 'clickup'
        ? traducir('No se pudieron enviar {{n}} cambio(s) a ClickUp: {{detalle}}', told)
        : traducir('No se pudieron sincronizar {{n}} cambio(s) con Jira: {{detalle}}', told),
  };
}

/** Each error begins with the task that it is about. Both that and the sentence may have colons. */
function enSuIdioma(error: string): string {
  const parts = error.split(': ');
  for (let title = 0; title < parts.length; title += 1) {
    const sentence = parts.slice(title).join(': ');
    const told = traducir(sentence);
    if (told !== sentence) return [...parts.slice(0, title), told].join(': ');
  }
  return error;
}

const byText = searchBy<LugarExterno>(({ name, key }) => [name, key]);

/** What a search finds, what is in use first. */
export function proyectosBuscados(places: readonly LugarExterno[], search: string): LugarExterno[] {
  return places
    .filter(byText(search))
    .sort(
      (a, b) => Number(b.sync_enabled) - Number(a.sync_enabled) || compararNombres(a.name, b.name),
    );
}
