import { traducir } from '../../../i18n';
import { AppearanceSettings } from '../../../ui/appearance';
import { StepHeading } from './StepHeading';

export function AppearanceStep({ ensayo }: { ensayo: boolean }) {
  return (
    <div>
      <StepHeading
        titulo={traducir('Y si querés, a tu gusto')}
        linea={traducir(
          'Claro u oscuro, y el tamaño de la letra. Se ve al instante y lo cambiás cuando quieras desde Ajustes.',
        )}
      />
      <AppearanceSettings guardarEnServidor={!ensayo} />
    </div>
  );
}
