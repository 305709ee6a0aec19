import { traducir } from '../../i18n';
import styles from './PlanPorDia.module.css';
import { PERIODOS } from './periods';
import { type Horario, withDay } from './schedule';

const DIAS: readonly [day: string, label: string, plural: string][] = [
  ['1', traducir('Lun'), traducir('los lunes')],
  ['2', traducir('Mar'), traducir('los martes')],
  ['3', traducir('Mié'), traducir('los miércoles')],
  ['4', traducir('Jue'), traducir('los jueves')],
  ['5', traducir('Vie'), traducir('los viernes')],
  ['6', traducir('Sáb'), traducir('los sábados')],
  ['0', traducir('Dom'), traducir('los domingos')],
];
const FILAS = [{ id: null, label: traducir('Ninguno') }, ...PERIODOS];

interface PlanPorDiaProps {
  horario: Horario;
  onChange: (horario: Horario) => void;
}

/** A digest of its own for each weekday, or none. */
export function PlanPorDia({ horario, onChange }: PlanPorDiaProps) {
  return (
    <div>
      <table className={styles.plan}>
        <thead>
          <tr>
            <th />
            {DIAS.map(([day, label]) => (
              <th key={day} scope="col">
                {label}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {FILAS.map(({ id, label }) => (
            <tr key={label}>
              <th scope="row">{label}</th>
              {DIAS.map(([day, , plural]) => (
                <td key={day}>
                  <button
                    type="button"
                    title={`${label} ${plural}`}
                    aria-label={`${label} ${plural}`}
                    aria-pressed={(horario.plan[day] ?? null) === id}
                    onClick={() => onChange(withDay(horario, day, id))}
                  />
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <p className={styles.note}>{traducir('Los días sin tipo configurado no reciben digest.')}</p>
    </div>
  );
}
