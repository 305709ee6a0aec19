import { AlarmClock, AudioLines, Star } from 'lucide-react';
import { type MouseEvent, useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import type { ScreenTask } from '../../records/task';
import { horaDeRecordatorio, textoDeRecordatorio, tiempoDesde } from '../dates';
import styles from './badges.module.css';

interface WipBadgeProps {
  /** When work on it began. */
  desde?: string | null;
  /** Takes it out of progress. */
  onClick?: () => void;
  title?: string;
}

export function WipBadge({ desde, onClick, title }: WipBadgeProps) {
  const text = [traducir('WIP'), useTiempoDesde(desde)].filter(Boolean).join(' · ');
  const look = { className: styles.badge, 'data-look': 'wip' };
  if (!onClick) {
    return (
      <span {...look} title={title ?? traducir('En curso')}>
        {text}
      </span>
    );
  }
  const press = (event: MouseEvent) => {
    event.stopPropagation();
    onClick();
  };
  return (
    <button type="button" {...look} title={title ?? traducir('Quitar WIP')} onClick={press}>
      {text}
    </button>
  );
}

/** Goes on while nothing else draws it again. */
function useTiempoDesde(since: string | null | undefined): string | null {
  const [, setText] = useState<string | null>(null);
  useEffect(() => {
    const timer = setInterval(() => setText(tiempoDesde(since)), 15_000);
    return () => clearInterval(timer);
  }, [since]);
  return tiempoDesde(since);
}

export const ClaveBadge = ({
  title = traducir('Clave: salió de un accionable que mueve el asunto principal de la reunión'),
}: {
  title?: string;
}) => (
  <span className={styles.badge} data-look="clave" title={title}>
    <Star size={9} fill="currentColor" aria-hidden="true" />
    {traducir('Clave')}
  </span>
);

export const SecundarioBadge = () => (
  <span
    className={styles.badge}
    data-look="secundario"
    title={traducir('Secundario: salió de un desvío, no del tema de la reunión')}
  >
    {traducir('Secundario')}
  </span>
);

export const BacklogBadge = () => (
  <span
    className={styles.badge}
    data-look="backlog"
    title={traducir('En el backlog — no se lista salvo que prendas el chip Backlog')}
  >
    {traducir('BACKLOG')}
  </span>
);

export function MarcaDeRecordatorio({ task }: { task: Partial<ScreenTask> }) {
  const hora = horaDeRecordatorio(task);
  if (!hora) return null;
  return (
    <span
      className={styles.badge}
      data-look="reminder"
      title={textoDeRecordatorio(task) ?? undefined}
    >
      <AlarmClock size={9} aria-hidden="true" />
      {hora}
    </span>
  );
}

interface RecapLinkProps {
  nombre?: string | null | undefined;
  title?: string;
  onClick?: () => void;
}

/** The recap that a task came out of. */
export function RecapLink({
  nombre,
  title = [traducir('Ir al recap'), nombre].filter(Boolean).join(': '),
  onClick,
}: RecapLinkProps) {
  const contents = (
    <>
      <AudioLines size={10} aria-hidden="true" />
      <span>{nombre || traducir('Recap')}</span>
    </>
  );
  if (!onClick) {
    return (
      <span className={styles.recap} title={nombre ?? undefined}>
        {contents}
      </span>
    );
  }
  const press = (event: MouseEvent) => {
    event.stopPropagation();
    onClick();
  };
  return (
    <button type="button" className={styles.recap} title={title} onClick={press}>
      {contents}
    </button>
  );
}
