import { type CSSProperties, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useOverlay } from '../../../ui/overlays';
import { Portal } from '../../../ui/Portal';
import { type Ejemplo, Extra } from './Extra';
import { Foco } from './Foco';
import { useGuard } from './guard';
import { Lista, Minimizado } from './Lista';
import { LINEA_DE_EJEMPLO, PASOS, type Paso, type SeccionDelTour, shapeOf } from './pasos';
import { foldsList } from './placeCard';
import { TarjetaDelPaso } from './TarjetaDelPaso';
import styles from './Tour.module.css';
import { useAfter } from './useAfter';
import { useExampleTop } from './useExampleTop';
import { useHechos } from './useHechos';
import { useIsDragging } from './useIsDragging';
import { useTarget } from './useTarget';

export interface TourHost {
  workspaceId: string | null;
  /** What the screen shows now. */
  activeTab: string;
  activeSub: string;
  onNavigate: (seccion: SeccionDelTour, sub?: 'atlas' | 'momentum') => void;
  /** Adds a line to today's note, and shows it. */
  onAppendDailyLine?: (texto: string) => void;
}

/** Leads through the places of the workspace, where people do at once what is explained. */
export function Tour({ onEnd, ...host }: TourHost & { onEnd: () => void }) {
  const [actual, setActual] = useState(0);
  const [isMinimised, setMinimised] = useState(false);
  const [ejemplo, setEjemplo] = useState<Ejemplo>('pendiente');
  const card = useRef<HTMLElement>(null);
  const isDragging = useIsDragging();
  const exampleTop = useExampleTop();
  const isWriting = exampleTop !== null;
  const paso = PASOS[actual] as Paso;
  const { hechos, marcar } = useHechos(host.workspaceId);
  const isAway = !isShowing(paso, host);
  const { spot, isCovered, page } = useTarget(paso.spot, !isMinimised && !isAway);
  const isWorking = !isMinimised && !isCovered;
  const isDone = hechos.has(paso.id);

  function ir(index: number) {
    setActual(index);
    setMinimised(false);
    if (ejemplo === 'escribiendo') setEjemplo('escrito');
  }
  function seguir() {
    marcar(paso.id);
    if (paso.last) onEnd();
    else ir(actual + 1);
  }
  const { onAppendDailyLine } = host;
  function escribir() {
    setEjemplo('escribiendo');
    onAppendDailyLine?.(LINEA_DE_EJEMPLO);
  }

  useSeccionDelPaso(paso, isMinimised, isWorking && isAway, host.onNavigate);
  useGuard(paso, isWorking && spot !== null, () => {
    // Beside the text a press closes a phone's keyboard, and the card is back.
    if (isWriting) (document.activeElement as HTMLElement).blur();
    card.current?.animate(SHAKE, 400);
  });
  // Only for a phone's Back, which would else lead out of the section that is being explained.
  useOverlay({
    open: isWorking,
    inside: card,
    press: card,
    closesOnEscape: false,
    onClose: () => (actual > 0 ? ir(actual - 1) : setMinimised(true)),
  });
  // Whoever only looks gets on, too.
  const seMira = isWorking && !isDone && paso.id !== 'daily';
  useAfter(9_000, seMira ? paso.id : null, () => marcar(paso.id));
  // The example is written for the person, who has nothing else to do here.
  const seEscribe = isWorking && paso.id === 'daily' && ejemplo === 'escribiendo';
  useAfter(6_000, seEscribe ? 'escrita' : null, () => ir(1));
  useAfter(1_100, seEscribe && isDone ? 'detectada' : null, () => ir(1));

  if (isCovered) return null;
  if (isMinimised) {
    return (
      <Portal>
        <Minimizado hechos={hechos} onAbrir={() => setMinimised(false)} />
      </Portal>
    );
  }
  return (
    <Portal>
      <div
        className={styles.parts}
        data-dragging={isDragging || undefined}
        data-writing={isWriting || undefined}
        style={{ '--example-top': `${exampleTop}px` } as CSSProperties}
      >
        {spot && <Foco spot={spot} pulses={Boolean(paso.allow)} />}
        {spot && (
          <TarjetaDelPaso
            key={paso.id}
            ref={card}
            paso={paso}
            isDone={isDone}
            spot={spot}
            page={page}
            onSaltar={onEnd}
            onAtras={actual > 0 ? () => ir(actual - 1) : null}
            onSeguir={seguir}
          >
            <Extra
              paso={paso.id}
              ejemplo={ejemplo}
              onEscribir={onAppendDailyLine && escribir}
              onVisto={() => marcar(paso.id)}
            />
          </TarjetaDelPaso>
        )}
        <Lista
          actual={actual}
          hechos={hechos}
          isFolded={spot !== null && foldsList(spot, page, shapeOf(paso))}
          onElegir={ir}
          onMinimizar={() => setMinimised(true)}
          onCerrar={onEnd}
        />
      </div>
    </Portal>
  );
}

const SHAKE = [0, -7, 7, -5, 5, -2, 0].map((x) => ({ translate: `${x}px` }));

/** As long as one needs to see what has opened. */
const BACK_AFTER_MS = 1_800;

const isShowing = ({ tab, sub }: Paso, { activeTab, activeSub }: TourHost) =>
  activeTab === tab && (sub === undefined || activeSub === sub);

/** Shows the section of a step, and comes back to it where something done there led elsewhere. */
function useSeccionDelPaso(
  paso: Paso,
  isMinimised: boolean,
  isAway: boolean,
  onNavigate: TourHost['onNavigate'],
): void {
  const show = useEffectEvent(() => onNavigate(paso.tab, paso.sub));
  useEffect(() => {
    if (isMinimised) return;
    show();
    return paso.onEnter?.();
  }, [paso, isMinimised]);
  useAfter(BACK_AFTER_MS, isAway ? paso.id : null, () => onNavigate(paso.tab, paso.sub));
}
