/*
 * Shows the planner's settings: the energy editor and the choice of a calendar, limited to those
 * that can be written to. Both write straight into the preferences through changePrefs, so the
 * button at the foot has no form to gather. It only marks the settings as done and moves the
 * session to another step.
 */
import { ArrowRight, Check } from 'lucide-react';
import { traducir } from '../../../i18n';
import { Button } from '../../../ui/Button';
import { bottomFoot } from '../../../ui/bottomNotices';
import { useFocusIfLost } from '../../../ui/useFocusIfLost';
import { useCalendarData } from '../../contexts';
import { CalendarChoice } from '../../dialog/CalendarChoice';
import { usePlanner } from '../context';
import { EditorDeEnergia } from '../energy/EditorDeEnergia';
import { SeccionDelPlanificador } from '../energy/SeccionDelPlanificador';
import styles from './Planner.module.css';

/** When the person works, and where the blocks will stand. It is saved when the planner closes. */
export function PasoJornada({ accent }: { accent: string }) {
  const { prefs, cargando, collectionId, change, changePrefs } = usePlanner();
  const { collections } = useCalendarData();
  const begin = useFocusIfLost<HTMLDivElement>();
  // Stands below the hooks, which must run in the same order on each render. Until loading ends,
  // nothing here can edit the preferences.
  if (cargando) {
    return (
      <p role="status" className={styles.waiting}>
        {traducir('Cargando…')}
      </p>
    );
  }
  const goOn = () => {
    changePrefs((before) => ({ ...before, configurada: true }));
    // A step kept in volverA wins over 'elegir'. It is cleared in the same change, so a later
    // visit does not jump back to an old step.
    change((before) => ({ ...before, step: before.volverA ?? 'elegir', volverA: null }));
  };
  return (
    <>
      <div ref={begin} tabIndex={-1} className={styles.profile}>
        <EditorDeEnergia planner={prefs} setPlanner={changePrefs} accent={accent} />
        <SeccionDelPlanificador
          title={traducir('Dónde se crean los bloques')}
          hint={traducir('El calendario donde van a caer los eventos.')}
        >
          <CalendarChoice
            collections={collections.filter(({ can_write }) => can_write)}
            valor={collectionId}
            onChange={(id) => changePrefs((before) => ({ ...before, collectionId: id }))}
          />
        </SeccionDelPlanificador>
      </div>
      <footer ref={bottomFoot} className={styles.foot}>
        <Button
          variant="primary"
          block
          icon={prefs.configurada ? <Check size={15} /> : <ArrowRight size={15} />}
          onClick={goOn}
        >
          {prefs.configurada ? traducir('Listo') : traducir('Empezar a planificar')}
        </Button>
      </footer>
    </>
  );
}
