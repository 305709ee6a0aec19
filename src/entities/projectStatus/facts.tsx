import { CalendarDays, CircleQuestionMark } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../../i18n';
import { etiquetaDeVencimiento } from '../../taskPieces/dates';
import styles from './widgets.module.css';

/** The small figures at the foot of a card. */
export const FooterStatsRow = ({ children }: { children: ReactNode }) => (
  <div className={styles.foot}>{children}</div>
);

interface StatCountProps {
  valor?: number | undefined;
  rotulo: string;
  /** Of the number. */
  color?: string | undefined;
}

export const StatCount = ({ valor = 0, rotulo, color }: StatCountProps) => (
  <span>
    <b className={styles.number} style={{ color }}>
      {valor}
    </b>{' '}
    {rotulo}
  </span>
);

interface OpenTasksWidgetProps {
  abiertas?: number;
  vencidas?: number;
  /** Nothing moves in them. Left out where nobody has counted them. */
  colgadas?: number;
}

export const OpenTasksWidget = ({ abiertas, vencidas, colgadas }: OpenTasksWidgetProps) => (
  <>
    <StatCount
      valor={abiertas}
      rotulo={abiertas === 1 ? traducir('abierta') : traducir('abiertas')}
    />
    <StatCount
      valor={vencidas}
      rotulo={vencidas === 1 ? traducir('vencida') : traducir('vencidas')}
      color={vencidas ? 'var(--red-text)' : undefined}
    />
    {colgadas !== undefined && (
      <StatCount
        valor={colgadas}
        rotulo={traducir('sin avance')}
        color={colgadas ? 'var(--orange-text)' : undefined}
      />
    )}
  </>
);

/** How much of the last 30 days something took. */
export const MonthShare = ({
  parte = 0,
  title = traducir(
    'Lo que se le fue en los últimos 30 días, sobre el mismo total que reparten Watchlists, Proyectos y Suelto.',
  ),
}: {
  parte?: number | undefined;
  title?: string;
}) => (
  <span title={title}>
    <b className={styles.number}>{parte}%</b> {traducir('del mes')}
  </span>
);

export interface NextMeeting {
  fecha: string;
  /** Whole days have none. */
  hora?: string | null;
  titulo: string;
}

export function NextMeetingLine({ reunion, hoy }: { reunion: NextMeeting | null; hoy: string }) {
  if (!reunion) return null;
  const { fecha, hora, titulo } = reunion;
  const when = [etiquetaDeVencimiento(fecha, hoy), hora].filter(Boolean).join(' ');
  return (
    <span className={styles.next} title={traducir('Próxima reunión')}>
      <CalendarDays size={12} aria-hidden="true" />
      {`${when} · ${titulo}`}
    </span>
  );
}

/** One large figure with what it counts. */
export const StatNumber = ({
  valor,
  rotulo,
  detalle,
}: {
  valor: ReactNode;
  rotulo: string;
  detalle?: string;
}) => (
  <div className={styles.large}>
    <b className={styles.number}>{valor}</b>
    <span>{rotulo}</span>
    {detalle && <small title={detalle}>{detalle}</small>}
  </div>
);

/** Explains what stands beside it to whoever points at it. */
export const HelpHint = ({ texto }: { texto: string }) => (
  <span className={styles.hint} title={texto}>
    <CircleQuestionMark size={13} role="img" aria-label={texto} />
  </span>
);

/** How something stands, or else why nobody can say. */
export const StatusLabel = ({
  color,
  texto,
  motivo,
}: {
  color: string;
  texto?: string | null;
  motivo?: string;
}) => (
  <span className={styles.label} style={texto ? { color } : undefined}>
    {texto || motivo}
  </span>
);
