import { escribirFecha, traducir } from '../../i18n';
import { addDays } from '../../records/days';
import { DIAS_DE_DIGEST, NOMBRES_DE_DIGEST, type TipoDeDigest } from '../../records/digest';
import type { Report } from '../../records/report';

export interface DigestPeriod {
  id: TipoDeDigest;
  label: string;
  corto: string;
  color: string;
  /** The sections offer it before there is a digest of it. */
  siempre?: true;
}

const period = (id: TipoDeDigest, corto: string, color: string): DigestPeriod => ({
  id,
  corto,
  color,
  label: traducir(NOMBRES_DE_DIGEST[id]),
});

export const DIGEST_PERIODS: readonly DigestPeriod[] = [
  { ...period('daily', traducir('DIA'), '#5BA5FF'), siempre: true },
  { ...period('weekly', traducir('SEM'), '#B783FF'), siempre: true },
  { ...period('biweekly', traducir('QUIN'), '#34d399'), siempre: true },
  { ...period('monthly', traducir('MES'), '#fbbf24'), siempre: true },
  period('trimestral', traducir('TRIM'), '#f87171'),
  period('semestral', traducir('SEM6'), '#fb923c'),
  period('anual', traducir('AÑO'), '#e879f9'),
  period('custom', traducir('CUST'), '#94a3b8'),
];

const PERIODS = new Map<string, DigestPeriod>(DIGEST_PERIODS.map((period) => [period.id, period]));

type Typed = Pick<Report, 'report_type'>;
type Dated = Typed & Partial<Pick<Report, 'report_date' | 'generated_at'>>;

/** Under which period a digest is found: every one has its place. */
export const tipoDeDigest = ({ report_type: type }: Typed): TipoDeDigest =>
  type ? (PERIODS.get(type)?.id ?? 'custom') : 'weekly';

export const periodOf = (id: TipoDeDigest): DigestPeriod =>
  PERIODS.get(id) ?? (DIGEST_PERIODS[1] as DigestPeriod);

/** What a digest is called, in full and in its badge: by its kind as it stands where no period has that. */
export function nombresDeDigest({
  report_type: type,
}: Typed): Pick<DigestPeriod, 'label' | 'corto'> {
  const kind = type ?? '';
  return PERIODS.get(kind) ?? { label: kind, corto: kind.slice(0, 4).toUpperCase() };
}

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
    weekday: 'short',
    day: 'numeric',
    month: 'short',
    ...(generated_at ? { hour: '2-digit', minute: '2-digit' } : {}),
  }) ?? '';
