import { Copy } from 'lucide-react';
import { useRef, useState } from 'react';
import type { SimilarTask } from '../../backend/calls/tasks';
import { escribirFecha, traducir } from '../../i18n';
import { ChipsDeEntidades } from '../../taskPieces/ChipsDeEntidades';
import { useOverlay } from '../../ui/overlays';
import styles from './ChipDeParecida.module.css';

/** A task that exists already and may be the same one. A press tells more of it. */
export function ChipDeParecida({ task }: { task: SimilarTask }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <span className={styles.similar}>
      <button type="button" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
        <Copy size={11} aria-hidden="true" />
        {Math.round(task.similarity * 100)}% · <span>{task.title}</span>
      </button>
      {isOpen && <Detalle task={task} onCerrar={() => setOpen(false)} />}
    </span>
  );
}

function Detalle({ task, onCerrar }: { task: SimilarTask; onCerrar: () => void }) {
  const box = useRef<HTMLDivElement>(null);
  useOverlay({ inside: box, press: 'pass', onClose: onCerrar });
  const done = escribirFecha(task.completed_at ?? '', { day: '2-digit', month: 'short' });
  return (
    <div ref={box} className={styles.detail}>
      <strong>{task.title}</strong>
      {done && (
        <p>
          {traducir('Completada:')} {done}
        </p>
      )}
      <ChipsDeEntidades task={task} />
    </div>
  );
}
