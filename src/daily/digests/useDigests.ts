import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import { generateReport, getLastReport, getLastReports } from '../../backend/calls/reports';
import type { RowId } from '../../backend/events';
import { useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import type { TipoDeDigest } from '../../records/digest';
import type { Report } from '../../records/report';
import { loadNoveltiesSince, loadPeriodMetrics } from './counts';
import { type DigestRange, digestRange, tipoDeDigest } from './periods';
import { REPORTS, withoutReport } from './reports';

const MINUTE = 60_000;

/** Which digest is shown: a certain one, or the last one of a period. */
interface Eleccion {
  id?: RowId;
  tipo?: TipoDeDigest;
}

export interface Pedido {
  id: RowId;
  ws?: string | null;
}

/** The digests of a workspace and the one that is shown. */
export function useDigests(workspaceId: string, pedido: Pedido | null, onTomado: () => void) {
  const { getToken } = useAuth();
  const { rows, refetch, change, ...list } = useRows(REPORTS, workspaceId);
  const [eleccion, elegir] = useState<Eleccion>({});

  const tomar = useEffectEvent(() => {
    if (!pedido || (pedido.ws && pedido.ws !== workspaceId)) return;
    elegir({ id: pedido.id });
    onTomado();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new wish.
  useEffect(() => tomar(), [pedido]);

  // Others write digests too, and so does the server at its hours.
  useEffect(() => {
    const onChange = () => document.visibilityState === 'visible' && void refetch();
    document.addEventListener('visibilitychange', onChange);
    return () => document.removeEventListener('visibilitychange', onChange);
  }, [refetch]);

  const ofList = rows.find(({ report_id }) => String(report_id) === String(eleccion.id));
  const latestOf = (tipo: TipoDeDigest) => rows.find((row) => tipoDeDigest(row) === tipo);
  const ofPeriod = eleccion.tipo ? latestOf(eleccion.tipo) : rows[0];
  const id = eleccion.id ?? ofPeriod?.report_id;
  const body = useQuery({
    queryKey: ['digest', workspaceId, String(id)],
    queryFn: () => getLastReport(workspaceId, id ?? '', getToken()),
    enabled: id !== undefined,
    staleTime: Number.POSITIVE_INFINITY,
  });
  const known = eleccion.id === undefined ? ofPeriod : ofList;
  const report: Partial<Report> | null =
    id === undefined ? null : { report_id: id, ...known, ...body.data };
  const tipo = eleccion.tipo ?? (known || body.data ? tipoDeDigest(report ?? {}) : 'weekly');

  return {
    rows,
    refetch,
    elegir,
    report,
    body,
    tipo,
    isLoading: list.isPending && rows.length === 0,
    isError: list.isError && rows.length === 0,
    isLatest: report !== null && latestOf(tipo)?.report_id === report.report_id,
    async borrar(doomed: RowId) {
      await change(withoutReport(doomed, getToken()));
      elegir({ tipo });
    },
  };
}

export type Digests = ReturnType<typeof useDigests>;

/** The figures beside a digest: of its days, and of what came after the last one of its kind. */
export function useFiguras(workspaceId: string, report: Partial<Report>, isLatest: boolean) {
  const { getToken } = useAuth();
  const range = digestRange(report);
  const since = (isLatest && report.generated_at) || '';
  const key = ['digest figures', workspaceId, range?.from, range?.to];
  const metricas = useQuery({
    queryKey: key,
    queryFn: () => loadPeriodMetrics(workspaceId, range as DigestRange, getToken()),
    enabled: range !== null,
    staleTime: MINUTE,
  });
  const novedades = useQuery({
    queryKey: [...key, 'since', since],
    queryFn: () => loadNoveltiesSince(workspaceId, since, getToken()),
    enabled: range !== null && since !== '',
    staleTime: 0,
    refetchInterval: MINUTE,
    refetchOnWindowFocus: 'always',
  });
  return { range, metricas, novedades };
}

interface Generacion {
  workspaceId: string;
  conocidos: readonly Report[];
  /** Told when it begins and how it ended, also after the person has left. */
  avisar: (generating: boolean, ok?: boolean) => void;
  alTerminar: (id: RowId | undefined) => void;
}

export interface PedidoDeDigest {
  tipo: TipoDeDigest;
  desde?: string;
  hasta?: string;
}

export function useGenerar({ workspaceId, conocidos, avisar, alTerminar }: Generacion) {
  const { getToken } = useAuth();
  const [generando, setGenerando] = useState(false);

  async function generar({ tipo, desde, hasta }: PedidoDeDigest) {
    setGenerando(true);
    avisar(true);
    try {
      const days = { date_from: desde, date_to: hasta };
      const { data } = await generateReport(workspaceId, tipo, getToken(), days);
      avisar(false, true);
      alTerminar(data?.report_id);
    } catch (error) {
      console.error('[digest]', error);
      const written = error instanceof ServerFunctionError ? undefined : await findNew(tipo);
      avisar(false, written !== undefined);
      if (written) alTerminar(written.report_id);
    }
    setGenerando(false);
  }

  /** Only the answer may have been lost. */
  async function findNew(tipo: TipoDeDigest) {
    const isKnown = new Set(conocidos.map(({ report_id }) => report_id));
    const rows = await getLastReports(workspaceId, getToken()).catch(() => []);
    return rows.find((row) => !isKnown.has(row.report_id) && tipoDeDigest(row) === tipo);
  }
  return { generando, generar };
}
