import { Check, ChevronUp, Minus, X } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../../i18n';
import { IconButton } from '../../../ui/Button';
import { bottomNotice } from '../../../ui/bottomNotices';
import { LAYERS } from '../../../ui/layers';
import styles from './Lista.module.css';
import { PASOS } from './pasos';

/** Where it stands, the page ends for the card of a step. */
export const LISTA = 'qv-tour-steps';

interface ListaProps {
  actual: number;
  hechos: ReadonlySet<string>;
  /** Little room: the steps show only when they are asked for. */
  isFolded: boolean;
  onElegir: (index: number) => void;
  onMinimizar: () => void;
  onCerrar: () => void;
}

/** How far somebody is, and the way to any other step. */
export function Lista({ actual, hechos, isFolded, onElegir, onMinimizar, onCerrar }: ListaProps) {
  const title = traducir('Primeros pasos');
  const [isUnfolded, setUnfolded] = useState(false);
  return (
    <section
      ref={bottomNotice}
      id={LISTA}
      aria-label={title}
      className={styles.panel}
      style={{ zIndex: LAYERS.tourPanel }}
    >
      <header>
        <h2>{title}</h2>
        <small>{traducir('{{n}} de {{total}} completados', cuenta(hechos))}</small>
        {isFolded && (
          <IconButton
            size="sm"
            label={traducir('Ver los pasos')}
            aria-expanded={isUnfolded}
            onClick={() => setUnfolded(!isUnfolded)}
          >
            <ChevronUp size={15} />
          </IconButton>
        )}
        <IconButton size="sm" label={traducir('Minimizar')} onClick={onMinimizar}>
          <Minus size={15} />
        </IconButton>
        <IconButton size="sm" label={traducir('Saltar tour')} onClick={onCerrar}>
          <X size={15} />
        </IconButton>
      </header>
      <progress value={hechos.size} max={PASOS.length} aria-label={title} />
      {(!isFolded || isUnfolded) && (
        <ol>
          {PASOS.map(({ id, title }, index) => (
            <li key={id}>
              <button
                type="button"
                aria-current={index === actual ? 'step' : undefined}
                data-done={hechos.has(id) || undefined}
                onClick={() => {
                  setUnfolded(false);
                  onElegir(index);
                }}
              >
                <span className={styles.mark}>{hechos.has(id) && <Check size={11} />}</span>
                <span className={styles.title}>
                  {index + 1}. {title}
                </span>
              </button>
            </li>
          ))}
        </ol>
      )}
    </section>
  );
}

export function Minimizado({
  hechos,
  onAbrir,
}: {
  hechos: ReadonlySet<string>;
  onAbrir: () => void;
}) {
  return (
    <button
      ref={bottomNotice}
      type="button"
      className={styles.pill}
      style={{ zIndex: LAYERS.tourPill }}
      onClick={onAbrir}
    >
      {traducir('Onboarding ·')} {hechos.size}/{PASOS.length}
    </button>
  );
}

const cuenta = (hechos: ReadonlySet<string>) => ({ n: hechos.size, total: PASOS.length });
