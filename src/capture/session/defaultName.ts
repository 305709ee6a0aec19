import { escribirFecha } from '../../i18n';

/** What a recording is called that nobody gave a name. Beginning with its date, it gets one from its summary. */
export function nombreDeReunionPorDefecto(when = new Date()): string {
  const day = escribirFecha(when, { day: 'numeric', month: 'numeric', year: 'numeric' });
  const hour = escribirFecha(when, { hour: '2-digit', minute: '2-digit' });
  return `${day} ${hour}`;
}
