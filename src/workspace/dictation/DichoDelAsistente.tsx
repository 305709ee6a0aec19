/*
 * Shows the latest thing the assistant has said, in the form its kind calls for. A plan waits for
 * a decision: cancelling forgets it, and agreeing passes it to hacer, whose result then takes its
 * place as a list of steps or an error. Without anything said it renders nothing.
 */
import { traducir } from '../../i18n';
import { TextoDeLectura } from '../../items/reading';
import { Button } from '../../ui/Button';
import type { Caminos } from '../navigation/useLugar';
import styles from './DictadoDeLaBarra.module.css';
import { PasosDelPlan, PasosHechos } from './Pasos';
import type { Asistente } from './useAsistente';

interface DichoDelAsistenteProps {
  asistente: Asistente;
  /** The plan is carried out. */
  onHecho: () => void;
  abrir: Caminos['abrir'];
  onClose: () => void;
}

/** The plan that waits for a yes, what was made of it, or an answer. */
export function DichoDelAsistente({ asistente, onHecho, abrir, onClose }: DichoDelAsistenteProps) {
  const { dicho, ocupado, hacer, olvidar } = asistente;
  switch (dicho?.que) {
    // The button that agrees takes the focus through takeFocus. As that is one function for all
    // renders, React calls it when the button appears and not on each render, so the focus isn't
    // pulled back later. The plan goes to hacer with the workspaceId it came with, which need not
    // be the one on screen.
    case 'plan':
      return (
        <section className={styles.said} aria-label={traducir('Esto es lo que haría')}>
          <h3>{traducir('Esto es lo que haría')}</h3>
          <PasosDelPlan plan={dicho.plan} />
          <div className={styles.decision}>
            <Button onClick={olvidar} disabled={ocupado}>
              {traducir('Cancelar')}
            </Button>
            <Button
              ref={takeFocus}
              variant="primary"
              busy={ocupado}
              onClick={() => hacer(dicho.plan, dicho.workspaceId, onHecho)}
            >
              {traducir('Hacerlo')}
            </Button>
          </div>
        </section>
      );
    case 'hecho': {
      // Steps fail one by one, so a plan may be done in part; a single error changes the heading,
      // and PasosHechos shows it at its step.
      const allDone = dicho.pasos.every(({ error }) => !error);
      return (
        <section className={styles.said} role="status">
          <h3>{allDone ? traducir('Listo') : traducir('No todo se pudo hacer')}</h3>
          <PasosHechos
            pasos={dicho.pasos}
            onAbrir={({ tipo, id, fecha }) => {
              onClose();
              // A 'renglon' is reached by the day it is on, so its date is used; for the other
              // kinds the name of the kind is also the name of the function in abrir, and the id
              // is enough.
              if (tipo === 'renglon') abrir.dia(fecha ?? '');
              else abrir[tipo](id ?? 0);
            }}
          />
        </section>
      );
    }
    case 'respuesta':
      return (
        <section className={styles.said} role="status">
          <TextoDeLectura isMarkdown content={dicho.texto} lectura={SOLO_TEXTO} />
        </section>
      );
    case 'error':
      return (
        <p className={styles.note} role="alert">
          {dicho.texto}
        </p>
      );
    default:
      return null;
  }
}

/** Enter in the field would ask for another plan. */
const takeFocus = (button: HTMLButtonElement | null) => button?.focus();

/** An answer holds no files, and names no document by its address. */
const SOLO_TEXTO = { archivo: (address: string) => address, documento: () => null };
