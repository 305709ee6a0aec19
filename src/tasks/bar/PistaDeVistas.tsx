import { type CSSProperties, type RefObject, useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import { Button } from '../../ui/Button';
import { boxOf } from '../../ui/floating';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import { usePosicionFlotante } from '../../ui/posicionFlotante';
import { useIsShown } from '../../ui/shown';
import { useTasksData, useTasksHost, useTaskViewState } from '../screen/contexts';
import { leerPreferencias } from '../screen/preferences';
import styles from './PistaDeVistas.module.css';

const DONE = 'qv_hint_views_done';

/** Somebody looks at their list by then. */
const AFTER_MS = 6000;

/** With fewer tasks a board shows nothing that the list doesn't. */
const ENOUGH = 3;

/** Tells once, to whoever only knows the list, what else there is. */
export function PistaDeVistas({ ancla }: { ancla: RefObject<HTMLElement | null> }) {
  const { workspaceId, alcance } = useTasksHost();
  const { tareas } = useTasksData();
  const { layout, elegirLayout } = useTaskViewState();
  const isShown = useIsShown();
  const [place, setPlace] = useState<ReturnType<typeof boxOf> | null>(null);
  const [ref, style] = usePosicionFlotante(place, { alinear: 'centro', separacion: 10 });
  const isWanted = tareas.length >= ENOUGH && alcance === null;

  useEffect(() => {
    if (!isWanted || readText(DONE)) return;
    const timer = setTimeout(() => {
      const { viewLayouts } = leerPreferencias(workspaceId, false);
      const knowsOthers = Object.values(viewLayouts).some((other) => other !== 'list');
      if (ancla.current && !knowsOthers) setPlace(boxOf(ancla.current));
    }, AFTER_MS);
    return () => clearTimeout(timer);
  }, [isWanted, workspaceId, ancla]);

  if (!place || layout !== 'list' || !isShown) return null;
  // On a phone it stands further in than what it speaks of.
  const middle = (place.left + place.right) / 2 - Number(style.left);
  const dismiss = () => {
    writeText(DONE, '1');
    setPlace(null);
  };
  return (
    <Portal>
      <aside
        ref={ref}
        className={styles.hint}
        style={
          {
            ...style,
            overflow: 'visible',
            zIndex: LAYERS.sectionBar,
            '--middle': `${middle}px`,
          } as CSSProperties
        }
      >
        <b>{traducir('Probá otras vistas 👀')}</b>
        <p>
          {traducir('Además de la lista, podés ver tus tareas en')} <b>{traducir('Kanban')}</b>
          {traducir(' o ')}
          <b>{traducir('Línea de tiempo')}</b>{' '}
          {traducir('y arrastrarlas por estado. Se cambia justo acá arriba 👆')}
        </p>
        <footer>
          <Button size="sm" variant="quiet" onClick={dismiss}>
            {traducir('Ahora no')}
          </Button>
          <Button
            size="sm"
            variant="primary"
            onClick={() => {
              elegirLayout('trello');
              dismiss();
            }}
          >
            {traducir('Probar Kanban')}
          </Button>
        </footer>
      </aside>
    </Portal>
  );
}
