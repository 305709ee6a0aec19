import { useState } from 'react';
import {
  computeDayZones,
  EnergyModalPortal,
  InsigniaCurvaDeEnergia,
  resumenDeEnergia,
  usePlannerPrefs,
} from '../calendar/planner';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import styles from './Settings.module.css';

/** What the week planner knows of the person's energy, and the way to change it. */
export function SeccionTuEnergia() {
  const { planner, cargando, configurada } = usePlannerPrefs();
  const [isEditing, setEditing] = useState(false);
  const { momento, pico, jornada } = resumenDeEnergia(planner);
  return (
    <section>
      <h3>{traducir('Tu energía')}</h3>
      <p className={styles.help}>
        {traducir(
          'Cuándo rendís y cómo es tu día (tu cronotipo). Lo usa el planificador para poner lo difícil en tu pico, tu retrato del Atlas lo cruza con tu Eneagrama y el informe «Vos» lo tiene en cuenta.',
        )}
      </p>
      <div className={styles.status}>
        <InsigniaCurvaDeEnergia zones={computeDayZones(planner)} apagada={!configurada} />
        <div>
          {cargando && traducir('Cargando…')}
          {!cargando && !configurada && traducir('Todavía no configuraste tu energía.')}
          {!cargando && configurada && (
            <>
              <strong>
                {traducir('Rendís mejor')}: {momento} · {pico}
              </strong>
              <p>
                {traducir('Jornada')} {jornada}
              </p>
            </>
          )}
        </div>
        <Button size="sm" disabled={cargando} onClick={() => setEditing(true)}>
          {configurada ? traducir('Ajustar mi energía') : traducir('Configurar mi energía')}
        </Button>
      </div>
      <EnergyModalPortal open={isEditing} onClose={() => setEditing(false)} />
    </section>
  );
}
