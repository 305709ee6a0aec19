import { escribirFecha, traducir } from '../../i18n';

/** What a recording is called that nobody gave a name. */
export function nombreDeReunionPorDefecto(when = new Date()): string {
  return traducir('Reunión {{c}} {{h}}', {
    c: escribirFecha(when, { day: 'numeric', month: 'short' }) ?? '',
    h: escribirFecha(when, { hour: '2-digit', minute: '2-digit' }) ?? '',
  });
}
