import { escribirFecha, traducir } from '../../i18n';
import { addDays } from '../../records/days';
import { DIAS_DE_DIGEST, type TipoDeDigest } from '../../records/digest';
import type { Report } from '../../records/report';

export interface DigestPeriod {
  id: TipoDeDigest;
  label: string;
  corto: string;
  color: string;
  /** The sections offer it before there is a digest of it. */
  siempre?: true;
}

export const DIGEST_PERIODS: readonly DigestPeriod[] = [
  {
    id: 'daily',
    label: traducir('Diario'),
    corto: traducir('DIA'),
    color: '#5BA5FF',
    siempre: true,
  },
  {
    id: 'weekly',
    label: traducir('Semanal'),
    corto: traducir('SEM'),
    color: '#B783FF',
    siempre: true,
  },
  {
    id: 'biweekly',
    label: traducir('Quincenal'),
    corto: traducir('QUIN'),
    color: '#34d399',
    siempre: true,
  },
  {
    id: 'monthly',
    label: traducir('Mensual'),
    corto: traducir('MES'),
    color: '#fbbf24',
    siempre: true,
  },
  { id: 'trimestral', label: traducir('Trimestral'), corto: traducir('TRIM'), color: '#f87171' },
  { id: 'semestral', label: traducir('Semestral'), corto: traducir('SEM6'), color: '#fb923c' },
  { id: 'anual', label: traducir('Anual'), corto: traducir('AÑO'), color: '#e879f9' },
  { id: 'custom', label: traducir('Personalizado'), corto: traducir('CUST'), color: '#94a3b8' },
];

const PERIODS = new Map<string, DigestPeriod>(DIGEST_PERIODS.map((period) => [period.id, period]));

type Typed = Pick<Report, 'report_type'>;
type Dated = Typed & Partial<Pick<Report, 'report_date' | 'generated_at'>>;

/** Under which period a digest is found: every one has its place. */
export const tipoDeDigest = ({ report_type: type }: Typed): TipoDeDigest =>
  type ? (PERIODS.get(type)?.id ?? 'custom') : 'weekly';

export const periodOf = (id: TipoDeDigest): DigestPeriod =>
  PERIODS.get(id) ?? (DIGEST_PERIODS[1] as DigestPeriod);

export interface DigestRange {
  from: string;
  to: string;
}

const lastDay = ({ report_date, generated_at }: Dated) => report_date || generated_at?.slice(0, 10);

/** The days that a digest covers; null where its kind doesn't say how many. */
export function digestRange(report: Dated | null | undefined): DigestRange | null {
  const days = DIAS_DE_DIGEST[report?.report_type as TipoDeDigest] ?? null;
  const to = report && lastDay(report);
  return days && to ? { from: addDays(to, 1 - days), to } : null;
}

const DAY_AND_MONTH = { day: 'numeric', month: 'short' } as const;
const WITH_YEAR = { ...DAY_AND_MONTH, year: 'numeric' } as const;

export const fechaDeDigest = (day: string): string => escribirFecha(day, WITH_YEAR) ?? day;

/** What names a digest: "23 feb – 1 mar". */
export function digestLabel(report: Dated): string {
  const range = digestRange(report);
  if (!range) return fechaDeDigest(lastDay(report) ?? '');
  const days = range.from === range.to ? [range.to] : [range.from, range.to];
  return days.map((day) => escribirFecha(day, DAY_AND_MONTH) ?? day).join(' – ');
}

export const generadoEl = ({ generated_at, report_date }: Dated): string =>
  escribirFecha(generated_at ?? report_date ?? '', {
    ...{ weekday: 'short', day: 'numeric', month: 'short' },
    ...(generated_at ? { hour: '2-digit', minute: '2-digit' } : {}),
  }) ?? '';
