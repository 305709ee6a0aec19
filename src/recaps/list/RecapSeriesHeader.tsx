import {
  ChevronDown,
  ClipboardCheck,
  Handshake,
  type LucideIcon,
  MessagesSquare,
  PersonStanding,
  Map as Plan,
  RefreshCw,
  Rewind,
  UsersRound,
} from 'lucide-react';
import { entityTypeColors } from '../../entities/colours';
import { traducir } from '../../i18n';
import { type RecapSeries, type SeriesKind, seriesIconKind } from './groups';
import styles from './RecapList.module.css';
import { seriesSubline } from './texts';

const ICONS: Record<SeriesKind, LucideIcon> = {
  standup: PersonStanding,
  retro: Rewind,
  oneOnOne: MessagesSquare,
  planning: Plan,
  client: Handshake,
  status: RefreshCw,
  review: ClipboardCheck,
  meeting: UsersRound,
};

const MOST_DOTS = 4;

interface RecapSeriesHeaderProps {
  series: RecapSeries;
  isFolded: boolean;
  onFold: (key: string) => void;
}

/** Heads the recaps of what meets again and again. */
export function RecapSeriesHeader({ series, isFolded, onFold }: RecapSeriesHeaderProps) {
  const { key, entity, recaps } = series;
  const Icon = ICONS[seriesIconKind(recaps[0]?.name ?? '')];
  const dots = Math.min(recaps.length, MOST_DOTS);
  return (
    <button
      type="button"
      className={styles.series}
      aria-expanded={!isFolded}
      onClick={() => onFold(key)}
    >
      <ChevronDown size={14} aria-hidden="true" className={styles.chevron} />
      <span className={styles.icon} style={{ color: entityTypeColors.entity }}>
        <Icon size={15} aria-hidden="true" />
      </span>
      <span className={styles.names}>
        <strong>{entity.name}</strong>
        <small>{seriesSubline(recaps)}</small>
      </span>
      <span className={styles.dots} aria-hidden="true">
        {Array.from({ length: dots }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they are nothing but their place.
          <i key={index} style={{ opacity: dots > 1 ? 0.5 + (0.5 * index) / (dots - 1) : 1 }} />
        ))}
      </span>
      <span className={styles.count}>{recaps.length}</span>
    </button>
  );
}

export const LooseHeader = ({ count }: { count: number }) => (
  <header className={styles.series}>
    <span className={styles.names}>
      <strong>{traducir('Sin serie')}</strong>
      <small>{traducir('Recaps sueltos, aún sin serie asignada')}</small>
    </span>
    <span className={styles.count}>{count}</span>
  </header>
);
