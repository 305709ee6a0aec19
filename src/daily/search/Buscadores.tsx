import { type RefObject, useEffect, useEffectEvent } from 'react';
import { FindReplaceBar, useFindReplace } from '../../editor/find';
import { traducir } from '../../i18n';
import { shortcutLabel } from '../../platform/detect';
import { Button } from '../../ui/Button';
import { BarraDeBusquedaDiaria } from './BarraDeBusquedaDiaria';
import styles from './BarraDeBusquedaDiaria.module.css';

interface BuscadoresProps {
  /** What shows the days. */
  scope: RefObject<HTMLElement | null>;
  /** The search of all days is open. */
  isSearching: boolean;
  setSearching: (isSearching: boolean) => void;
}

/** The two searches, in what is shown and in all days: the same keys lead from one to the other. */
export function Buscadores({ scope, isSearching, setSearching }: BuscadoresProps) {
  const find = useFindReplace({
    target: () => ({ element: scope.current }),
    isActive: true,
    textKey: 'daily',
  });
  const searchAll = () => {
    find.closeFindBar();
    setSearching(true);
  };
  const findHere = () => {
    setSearching(false);
    find.openFindBar();
  };

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const isFind = event.key === 'f' && (event.metaKey || event.ctrlKey);
    if (!isFind || event.altKey || event.shiftKey || !(isSearching || find.findOpen)) return;
    event.preventDefault();
    event.stopPropagation();
    if (isSearching) findHere();
    else searchAll();
  });
  useEffect(() => {
    const listening = new AbortController();
    const options = { capture: true, signal: listening.signal };
    window.addEventListener('keydown', (event) => onKeyDown(event), options);
    return () => listening.abort();
  }, []);

  return (
    <>
      <FindReplaceBar
        find={find}
        canReplace={false}
        placeholder={traducir('Buscar en esta vista…')}
        nothing={traducir('Sin resultados para "{{query}}"', { query: find.findQuery })}
      >
        <Button
          size="sm"
          variant="quiet"
          icon={<kbd className={styles.key}>{shortcutLabel('F')}</kbd>}
          title={traducir('Buscar en todas las páginas (o presioná ⌘F de nuevo)').replace(
            '⌘F',
            shortcutLabel('F'),
          )}
          onClick={searchAll}
        >
          {traducir('Todas las páginas')}
        </Button>
      </FindReplaceBar>
      {isSearching && (
        <BarraDeBusquedaDiaria onClose={() => setSearching(false)} onBuscarEnVista={findHere} />
      )}
    </>
  );
}
