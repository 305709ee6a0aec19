import { ChevronDown } from 'lucide-react';
import { type ReactNode, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import styles from './KanbanBoard.module.css';

const TARJETAS_POR_PAGINA = 25;

/** To draw more at once would be felt. */
const MAS_QUE_SE_SIGUEN = 200;

interface CuerpoDeColumnaProps {
  children: ReactNode[];
  /** The place of a card that is brought into sight: one that is asked for, or after which somebody adds more. */
  ultima: number | null;
}

/** The cards of a column, drawn as one gets to them, with a word about how many are further down. */
export function CuerpoDeColumna({ children, ultima }: CuerpoDeColumnaProps) {
  const count = children.length;
  const list = useRef<HTMLDivElement>(null);
  const [limit, setLimit] = useState(TARJETAS_POR_PAGINA);
  const [below, setBelow] = useState(0);

  const look = useCallback(() => {
    const box = list.current;
    if (!box) return;
    const end = box.scrollTop + box.clientHeight;
    if (end >= box.scrollHeight - box.clientHeight) {
      setLimit((drawn) => (drawn < count ? drawn + TARJETAS_POR_PAGINA : drawn));
    }
    const isAtEnd = end >= box.scrollHeight - 2;
    const bottom = box.getBoundingClientRect().bottom + 1;
    const hidden = isAtEnd
      ? 0
      : [...box.children].filter((card) => card.getBoundingClientRect().bottom > bottom).length;
    setBelow(hidden);
  }, [count]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: more cards reach further down.
  useLayoutEffect(() => {
    look();
    const box = list.current;
    if (!box) return;
    const observer = new ResizeObserver(look);
    observer.observe(box);
    return () => observer.disconnect();
  }, [look, limit]);

  const followed = ultima !== null && ultima <= MAS_QUE_SE_SIGUEN ? ultima : 0;
  if (limit < followed) setLimit(followed);
  useLayoutEffect(() => {
    list.current?.children[followed - 1]?.scrollIntoView({ block: 'nearest' });
  }, [followed]);

  const more = below + Math.max(0, count - limit);
  return (
    <div className={styles.bodyFrame}>
      <div ref={list} className={styles.body} data-col-scroll="" onScroll={look}>
        {children.slice(0, limit)}
      </div>
      {more > 0 && (
        <div className={styles.more}>
          <button
            type="button"
            title={
              more === 1
                ? traducir('Hay 1 tarea más abajo')
                : traducir('Hay {{n}} tareas más abajo', { n: more })
            }
            onClick={() =>
              list.current?.scrollBy({ top: list.current.clientHeight * 0.8, behavior: 'smooth' })
            }
          >
            <ChevronDown size={12} aria-hidden="true" />
            {traducir('{{n}} más', { n: more })}
          </button>
        </div>
      )}
    </div>
  );
}
