import { traducir } from '../../../i18n';
import { toggled } from '../../../records/toggled';
import { diasLaborales, PREFERENCIAS_PLANIFICADOR_DEFECTO } from '../preferences';
import styles from './EditorDeEnergia.module.css';
import type { ParteDelEditor } from './parteDelEditor';
import { SeccionDelPlanificador } from './SeccionDelPlanificador';

const DIAS = [
  { corto: traducir('Lun'), largo: traducir('lunes') },
  { corto: traducir('Mar'), largo: traducir('martes') },
  { corto: traducir('Mié'), largo: traducir('miércoles') },
  { corto: traducir('Jue'), largo: traducir('jueves') },
  { corto: traducir('Vie'), largo: traducir('viernes') },
  { corto: traducir('Sáb'), largo: traducir('sábado') },
  { corto: traducir('Dom'), largo: traducir('domingo') },
];
const HABILES = PREFERENCIAS_PLANIFICADOR_DEFECTO.workDays;

export function DiasDeTrabajo({ planner, cambiar }: ParteDelEditor) {
  const days = diasLaborales(planner);
  const onlyWeekdays = days.join() === HABILES.join();

  const toggle = (day: number) => {
    const next = toggled(days, day);
    if (next.length > 0) cambiar({ workDays: next.sort((a, b) => a - b) });
  };
  const titleOf = (day: number, name: string) => {
    if (!days.includes(day)) return `${traducir('No trabajás los ')}${name}`;
    return days.length === 1
      ? traducir('Tiene que quedar al menos un día')
      : `${traducir('Trabajás los ')}${name}`;
  };

  return (
    <SeccionDelPlanificador
      title={traducir('¿Qué días trabajás?')}
      hint={traducir(
        'Los bloques caen sólo en estos días. El fin de semana está apagado: si laburás el sábado, prendelo.',
      )}
    >
      <div className={styles.days}>
        {DIAS.map(({ corto, largo }, day) => (
          <button
            key={corto}
            type="button"
            title={titleOf(day, largo)}
            aria-label={largo}
            aria-pressed={days.includes(day)}
            className={styles.choice}
            onClick={() => toggle(day)}
          >
            {corto}
          </button>
        ))}
      </div>
      <p className={styles.underDays}>
        <span>
          {days.length} {days.length === 1 ? traducir('día') : traducir('días')}{' '}
          {traducir('por semana')}
        </span>
        {!onlyWeekdays && (
          <button
            type="button"
            className={styles.link}
            onClick={() => cambiar({ workDays: [...HABILES] })}
          >
            {traducir('Sólo días hábiles')}
          </button>
        )}
      </p>
    </SeccionDelPlanificador>
  );
}
