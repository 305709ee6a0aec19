import { escribirFecha, traducir } from '../../i18n';
import { addDays, isoDay } from '../../records/days';
import { type ReminderPreset, reminderPresets } from '../../records/lineMarkers';
import type { AccionDeMenu } from '../../ui/kit';

const PRESETS: Record<ReminderPreset['key'], string> = {
  media: traducir('Próxima media hora'),
  m15: traducir('En 15 min'),
  h1: traducir('En 1 hora'),
  h3: traducir('En 3 horas'),
  manana: traducir('Mañana'),
};

/** The times that are offered for a reminder. */
export const opcionesDeHora = (
  now: Date,
  options: { posponer?: boolean },
  onHora: (instante: Date) => unknown,
): AccionDeMenu[] =>
  reminderPresets(now, options).map(({ key, instante, corto }) => ({
    key: `hora_${key}`,
    label: `${PRESETS[key]} · ${diaCorto(instante, now)} ${corto}`,
    grupo: 'hora',
    onClick: () => void onHora(instante),
  }));

function diaCorto(instante: Date, now: Date): string {
  const day = isoDay(instante);
  if (day === isoDay(now)) return traducir('hoy');
  if (day === addDays(isoDay(now), 1)) return traducir('mañana');
  return escribirFecha(instante, { weekday: 'short', day: 'numeric' }) ?? day;
}
