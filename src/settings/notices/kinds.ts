import { traducir } from '../../i18n';
import type { NotificationPrefs } from '../../records/profile';

export type Kind = 'reminders' | 'recaps' | 'tasks' | 'shares' | 'calendar' | 'informe_vos';

/** What people can be told, in the order in which it shows. */
export const notificationKinds: readonly { id: Kind; titulo: string; descripcion: string }[] = [
  {
    id: 'reminders',
    titulo: traducir('Recordatorios'),
    descripcion: traducir('Cuando llega la hora de algo que pediste que te recuerde'),
  },
  {
    id: 'recaps',
    titulo: traducir('Recaps listos'),
    descripcion: traducir('Cuando termina de resumirse un audio que reenviaste'),
  },
  {
    id: 'tasks',
    titulo: traducir('Tareas nuevas'),
    descripcion: traducir('Cuando alguien te asigna una tarea'),
  },
  {
    id: 'shares',
    titulo: traducir('Compartidos'),
    descripcion: traducir('Cuando te comparten un documento, un recap o una persona'),
  },
  {
    id: 'calendar',
    titulo: traducir('Eventos del calendario'),
    descripcion: traducir('Diez minutos antes de que empiece cada evento con hora'),
  },
  {
    id: 'informe_vos',
    titulo: traducir('Informe «Vos» por mail'),
    descripcion: traducir(
      'Mejora continua, cada tantos días: cómo sos, qué mejoraste y en qué trabajar. Lo saca de tus reuniones: necesita tu huella de voz y al menos dos con tu voz.',
    ),
  },
];

/** Only the report has to be asked for. */
const isOnByItself = (kind: Kind) => kind !== 'informe_vos';

export const isOn = (prefs: NotificationPrefs, kind: Kind): boolean =>
  prefs[kind] ?? isOnByItself(kind);

/** What is as it would be anyway needs no word in the profile. */
export function flipped(prefs: NotificationPrefs, kind: Kind): NotificationPrefs {
  const { [kind]: _, ...others } = prefs;
  const next = !isOn(prefs, kind);
  return next === isOnByItself(kind) ? others : { ...others, [kind]: next };
}
