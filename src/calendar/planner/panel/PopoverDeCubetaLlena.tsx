import { X } from 'lucide-react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { entreComillas, traducir } from '../../../i18n';
import type { ScreenTask } from '../../../records/task';
import { useTaskActions } from '../../../tasks/elsewhere';
import { IconButton } from '../../../ui/Button';
import { useCalendarData } from '../../contexts';
import { type Bucket, NIVELES_IMPACTO } from '../buckets';
import { usePlanner } from '../context';
import { withSwap } from '../session/session';
import styles from './QueEntra.module.css';

interface PopoverProps {
  /** What would enter. */
  task: ScreenTask;
  bucket: Bucket;
  onCerrar: () => void;
}

/** A full bucket takes something in where something else leaves. */
export function PopoverDeCubetaLlena({ task, bucket, onCerrar }: PopoverProps) {
  const { session, change, proximaSemana } = usePlanner();
  const { taskById } = useCalendarData();
  const { planificarDesde } = useTaskActions();
  const [saliente, setSaliente] = useState<ScreenTask | null>(null);
  const box = useRef<HTMLDivElement>(null);
  const close = useEffectEvent(onCerrar);
  useEffect(() => {
    const onPress = ({ target }: Event) => {
      if (target instanceof Node && !box.current?.contains(target)) close();
    };
    const onKey = (event: KeyboardEvent) => event.key === 'Escape' && close();
    window.addEventListener('pointerdown', onPress);
    window.addEventListener('keydown', onKey);
    return () => {
      window.removeEventListener('pointerdown', onPress);
      window.removeEventListener('keydown', onKey);
    };
  }, []);

  // The lower rows are close to the end of their list.
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it asks next has another height.
  useEffect(() => {
    box.current?.scrollIntoView({ block: 'nearest' });
  }, [saliente]);

  const { label } = NIVELES_IMPACTO.find(({ key }) => key === bucket) ?? NIVELES_IMPACTO[0];
  const inside = (session?.picks[bucket] ?? []).flatMap((id) => taskById.get(id) ?? []);
  return (
    <div ref={box} className={styles.popover} role="dialog" aria-label={label}>
      {saliente ? (
        <>
          <p>
            {traducir('Salió')} <b>{entreComillas(saliente.title)}</b>.{' '}
            {traducir('¿Y con eso qué hacemos?')}
          </p>
          <button
            type="button"
            className={styles.answer}
            onClick={() => {
              onCerrar();
              void planificarDesde(saliente, proximaSemana);
            }}
          >
            {traducir('No esta semana')}
          </button>
          <button type="button" className={styles.answer} onClick={onCerrar}>
            {traducir('Dejala en la lista')}
          </button>
        </>
      ) : (
        <>
          <header>
            <p>{traducir('{{nivel}} está completo. Entra si sacás:', { nivel: label })}</p>
            <IconButton size="sm" label={traducir('Cerrar')} onClick={onCerrar}>
              <X size={13} aria-hidden="true" />
            </IconButton>
          </header>
          {inside.map((other) => (
            <button
              key={other.id}
              type="button"
              className={styles.answer}
              onClick={() => {
                change((before) => withSwap(before, String(task.id), String(other.id), bucket));
                setSaliente(other);
              }}
            >
              {other.title}
            </button>
          ))}
        </>
      )}
    </div>
  );
}
