import { type MouseEvent, useLayoutEffect, useRef } from 'react';
import { traducir } from '../../i18n';
import type { Ancla } from '../../ui/kit';
import type { SeccionDeResultado } from './buscar';
import { FilaDeResultado } from './FilaDeResultado';
import { claveDeFila, type FilaDePaleta, type FilaDeTarea } from './filas';
import styles from './PaletaDeComandos.module.css';

interface ListaDeResultadosProps {
  id: string;
  secciones: readonly SeccionDeResultado[];
  q: string;
  /** Above the first section. */
  nota: string | null;
  /** In place of rows. */
  vacia: string;
  elegida: FilaDePaleta | undefined;
  /** The list scrolls to the chosen row. */
  sigue: boolean;
  onSenalar: (fila: FilaDePaleta, event: MouseEvent) => void;
  onElegir: (fila: FilaDePaleta) => void;
  onMenu: (fila: FilaDeTarea, ancla: Ancla) => void;
}

export function ListaDeResultados({
  id,
  secciones,
  q,
  nota,
  vacia,
  elegida,
  sigue,
  onSenalar,
  onElegir,
  onMenu,
}: ListaDeResultadosProps) {
  const list = useRef<HTMLDivElement>(null);
  const activa = elegida && idDeFila(id, elegida);
  const esPrimera = elegida === secciones[0]?.filas[0];

  useLayoutEffect(() => {
    if (!sigue) return;
    // With the first row its header is seen too.
    if (esPrimera) list.current?.scrollTo({ top: 0 });
    else if (activa) document.getElementById(activa)?.scrollIntoView({ block: 'nearest' });
  }, [activa, esPrimera, sigue]);

  const filaDe = ({ target }: MouseEvent): FilaDePaleta | undefined => {
    const row = target instanceof Element && target.closest('[role="option"]');
    if (!row) return undefined;
    return secciones.flatMap(({ filas }) => filas).find((fila) => idDeFila(id, fila) === row.id);
  };

  const onMouseMove = (event: MouseEvent) => {
    const fila = filaDe(event);
    if (fila) onSenalar(fila, event);
  };

  const onClick = (event: MouseEvent<Element>) => {
    const fila = filaDe(event);
    const options = (event.target as Element).closest('button');
    if (options && fila?.kind === 'task') onMenu(fila, options.getBoundingClientRect());
    else if (fila) onElegir(fila);
  };

  const onContextMenu = (event: MouseEvent) => {
    const fila = filaDe(event);
    if (fila?.kind !== 'task') return;
    event.preventDefault();
    event.stopPropagation();
    onMenu(fila, { x: event.clientX, y: event.clientY });
  };

  return (
    <div ref={list} className={styles.results}>
      {secciones.length === 0 && <p className={styles.empty}>{vacia}</p>}
      <p className={styles.note} role="status">
        {nota}
      </p>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the keys are those of the field above. */}
      <div
        id={id}
        role="listbox"
        aria-label={traducir('Resultados')}
        tabIndex={-1}
        onMouseMove={onMouseMove}
        onClick={onClick}
        onContextMenu={onContextMenu}
      >
        {secciones.map(({ titulo, filas }) => (
          // biome-ignore lint/a11y/useSemanticElements: these are the groups of a listbox.
          <div key={titulo} role="group" aria-label={titulo} className={styles.section}>
            <div className={styles.heading} aria-hidden="true">
              {titulo}
            </div>
            {filas.map((fila) => (
              <FilaDeResultado
                key={claveDeFila(fila)}
                id={idDeFila(id, fila)}
                fila={fila}
                q={q}
                elegida={fila === elegida}
              />
            ))}
          </div>
        ))}
      </div>
    </div>
  );
}

export const idDeFila = (listId: string, fila: FilaDePaleta) => `${listId}-${claveDeFila(fila)}`;
