import { Newspaper } from 'lucide-react';
import { useState } from 'react';
import type { RowId } from '../../backend/events';
import { useMayIn, useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { TipoDeDigest } from '../../records/digest';
import { isDigestMailEnabled } from '../../records/digestSchedule';
import { CreateMenuButton } from '../../ui/CreateMenuButton';
import { BarraDePestanas, EstadoVacio, NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { DigestAbierto } from './DigestAbierto';
import styles from './DigestsView.module.css';
import { DigestWelcomeCard } from './DigestWelcomeCard';
import { NuevoDigest } from './NuevoDigest';
import { PanelDeDigests } from './PanelDeDigests';
import { PUNTOS } from './PuntoDePeriodo';
import { DIGEST_PERIODS, periodOf, tipoDeDigest } from './periods';
import { programarDigests } from './reports';
import { type Pedido, useDigests, useGenerar } from './useDigests';

interface DigestsViewProps {
  /** A digest to open. */
  pedido: Pedido | null;
  onPedidoConsumido: () => void;
  /** Told when one begins to be written, and how that ended. */
  onGeneratingChange: (generating: boolean, ok?: boolean) => void;
  isGloballyGenerating: boolean;
  onNavigateToDocument: (id: RowId) => void;
}

/** What the workspace has done, told by the day, the week or whatever time is asked for. */
export function DigestsView(props: DigestsViewProps) {
  const { selectedWorkspaceId } = useWorkspace();
  // Each workspace has a view of its own: nothing of one stays to be seen, or deleted, in another.
  return selectedWorkspaceId ? (
    <Digests key={selectedWorkspaceId} workspaceId={selectedWorkspaceId} {...props} />
  ) : null;
}

function Digests({
  workspaceId,
  pedido,
  onPedidoConsumido,
  onGeneratingChange,
  isGloballyGenerating,
  onNavigateToDocument,
}: DigestsViewProps & { workspaceId: string }) {
  const { userWorkspaces } = useWorkspace();
  const workspace = userWorkspaces.find(({ id }) => id === workspaceId);
  const digests = useDigests(workspaceId, pedido, onPedidoConsumido);
  const { rows, report, tipo, elegir } = digests;
  const [nuevo, setNuevo] = useState<TipoDeDigest | null>(null);
  const { generando, generar } = useGenerar({
    workspaceId,
    conocidos: rows,
    avisar: onGeneratingChange,
    alTerminar(id) {
      elegir(id === undefined ? {} : { id });
      void digests.refetch();
    },
  });
  const isBusy = generando || isGloballyGenerating;
  const canWrite = useMayIn(workspaceId, 'write');
  const canSchedule = useMayIn(workspaceId, 'administer');
  const porMail = isDigestMailEnabled(workspace?.settings);

  const used = new Set(rows.map(tipoDeDigest));
  const periods = DIGEST_PERIODS.filter(
    ({ id, siempre }) => siempre || used.has(id) || id === tipo,
  );
  return (
    <div className={styles.frame}>
      <PanelDeDigests digests={digests} canSchedule={canSchedule} />
      <section className={styles.main} aria-label={traducir('Digest')}>
        <header className={styles.bar}>
          <h1>
            <Newspaper size={16} aria-hidden="true" />
            {traducir('Digest')}
          </h1>
          <div className={styles.tabs}>
            <BarraDePestanas
              etiqueta={traducir('Período')}
              tabs={periods.map(({ id, label }) => ({ key: id, label, icon: PUNTOS[id] }))}
              value={tipo}
              onChange={(next) => elegir({ tipo: next })}
            />
          </div>
          {canWrite && (
            <CreateMenuButton
              title={traducir('Generar un nuevo digest')}
              disabled={isBusy}
              icon={isBusy ? Escribiendo : undefined}
              onClick={() => setNuevo(tipo)}
            />
          )}
        </header>
        <div className={styles.scroll}>
          <div className={styles.column}>
            <DigestWelcomeCard puedeGenerar={canWrite} ofreceMail={canSchedule && !porMail} />
            {isBusy && (
              <p role="status" className={styles.generating}>
                <Spinner size="sm" />
                {traducir('Generando digest… esto puede demorar hasta 1 minuto')}
              </p>
            )}
            {report ? (
              <>
                <DigestAbierto
                  key={String(report.report_id)}
                  workspaceId={workspaceId}
                  digests={digests}
                  report={report}
                  canWrite={canWrite}
                  onNavigateToDocument={onNavigateToDocument}
                />
                {canSchedule && (
                  <button type="button" className={styles.schedule} onClick={programarDigests}>
                    {porMail
                      ? traducir('¿Querés otros días u horarios? Configurá tu Digest →')
                      : traducir('Programá digests automáticos por email →')}
                  </button>
                )}
              </>
            ) : (
              <SinDigest
                digests={digests}
                canWrite={canWrite}
                onGenerar={canWrite && !isBusy ? () => setNuevo(tipo) : undefined}
              />
            )}
          </div>
        </div>
      </section>
      {nuevo && (
        <NuevoDigest
          inicial={nuevo}
          onCerrar={() => setNuevo(null)}
          onGenerar={(wanted) => {
            setNuevo(null);
            void generar(wanted);
          }}
        />
      )}
    </div>
  );
}

const Escribiendo = () => <Spinner size="xs" color="current" />;

interface SinDigestProps {
  digests: ReturnType<typeof useDigests>;
  canWrite: boolean;
  onGenerar?: () => void;
}

function SinDigest({ digests, canWrite, onGenerar }: SinDigestProps) {
  const { isLoading, isError, tipo, refetch } = digests;
  if (isLoading) return <Spinner label={traducir('Cargando…')} />;
  if (isError) {
    return (
      <NoSePudoLeer
        grande
        texto={traducir('No se pudieron cargar los digests')}
        onReintentar={refetch}
      />
    );
  }
  const periodo = periodOf(tipo).label.toLowerCase();
  return (
    <EstadoVacio
      icon={<Newspaper size={32} />}
      title={traducir('Todavía no hay ningún digest {{periodo}}', { periodo })}
      subtitle={
        canWrite
          ? traducir('Generá uno para ver métricas y el resumen del período.')
          : traducir('Cuando alguien genere uno, lo vas a ver acá.')
      }
      action={
        onGenerar && {
          label: traducir('Generar digest {{periodo}}', { periodo }),
          onClick: onGenerar,
        }
      }
    />
  );
}
