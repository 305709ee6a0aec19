import { ListChecks, RefreshCw, SquareCheck } from 'lucide-react';
import type { ReactNode } from 'react';
import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import type { RecapKnowledgeItem } from '../../records/actionItem';
import { NuevaTareaInput } from '../../taskPieces/NuevaTareaInput';
import { Button } from '../../ui/Button';
import { CabeceraDeGrupo, type Icono, NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { Aviso } from '../Aviso';
import { ActionItemRow, type ActionItemRowProps } from '../row/ActionItemRow';
import type { ItemOfRecap } from '../store/leftovers';
import { type TipoDeConocimiento, useRecapActionItems } from '../store/useRecapActionItems';
import { KnowledgeCard, LOOKS } from './KnowledgeCard';
import styles from './RecapActionItemsSection.module.css';
import { SpeakerConfusionCard } from './SpeakerConfusionCard';
import { useDragToConfirm } from './useDragToConfirm';

interface RecapActionItemsSectionProps {
  meetingId: RowId;
  /** The one that the recap belongs to. */
  workspaceId: string;
  /** There is a transcript or a summary. */
  hasContent: boolean;
}

/** What one meeting left behind: what to confirm, its tasks, decisions and milestones. */
export function RecapActionItemsSection({
  meetingId,
  workspaceId,
  hasContent,
}: RecapActionItemsSectionProps) {
  const items = useRecapActionItems(workspaceId, meetingId);
  const { candidatas, aceptadas, yaExistian, ocupadas, on, canEdit, extracting } = items;
  // Notes taken by hand leave something too.
  const hasAny = hasContent || items.buscado;
  const drag = useDragToConfirm(workspaceId, candidatas, on);

  if (items.loading) {
    return (
      <div className={styles.section}>
        <Spinner label={traducir('Cargando accionables…')} />
      </div>
    );
  }

  const rowOf = (r: ItemOfRecap): ActionItemRowProps => ({
    r,
    on,
    workspaceId,
    menuCompleto: true,
    ocupada: ocupadas.has(r.id),
  });
  const nothing = (otherwise: string) => (
    <p className={styles.empty}>{extracting ? traducir('Buscando…') : otherwise}</p>
  );
  const knowledge = (kind: TipoDeConocimiento, list: readonly RecapKnowledgeItem[]) => (
    <ul className={styles.list}>
      {list.map((x) => (
        <KnowledgeCard
          key={x.id}
          kind={kind}
          x={x}
          on={on}
          workspaceId={workspaceId}
          puedeTocar={canEdit}
          ocupada={ocupadas.has(`${kind}${x.id}`)}
        />
      ))}
    </ul>
  );

  return (
    <div className={styles.scroll}>
      <div className={styles.section}>
        {canEdit && (
          <p className={styles.intro}>
            <ListChecks size={14} aria-hidden="true" />
            {traducir(
              'Lo que esta reunión dejó pendiente. Son propuestas: «Crear tarea», o arrastrarla a «Ya son tareas», la suma a Tasks; la ✕ la descarta.',
            )}
          </p>
        )}
        {items.error && (
          <Aviso>
            {traducir('No se pudo guardar el cambio: {{motivo}}', { motivo: items.error })}
          </Aviso>
        )}
        {items.sinLeer > 0 && (
          <NoSePudoLeer
            texto={traducir('No se pudieron leer los accionables de este recap.')}
            onReintentar={items.recargar}
          />
        )}
        {items.errorDeBusqueda && <Aviso>{items.errorDeBusqueda}</Aviso>}
        {canEdit && (
          <SpeakerConfusionCard
            recapId={String(meetingId)}
            confusiones={items.confusiones}
            ocupado={ocupadas.has('persona')}
            onUnificar={(queda, sacar) => void on.reemplazarPersona(sacar, queda)}
          />
        )}

        {!hasAny && items.sinLeer === 0 && (
          <p className={styles.empty}>
            {traducir('Cuando el recap tenga contenido van a aparecer acá los accionables.')}
          </p>
        )}
        {hasAny && items.leido && (
          <>
            <Block
              titulo={traducir('Por confirmar')}
              n={candidatas.length}
              Icono={ListChecks}
              color="var(--purple)"
            >
              {candidatas.map((r) => {
                const isFixed = !canEdit || ocupadas.has(r.id);
                return (
                  <div key={r.id} {...drag.rowProps(r, isFixed)}>
                    {!isFixed && drag.handle}
                    <ActionItemRow {...rowOf(r)} />
                  </div>
                );
              })}
              {candidatas.length === 0 &&
                nothing(
                  items.buscado
                    ? traducir('No quedó ningún pendiente nuevo de esta reunión.')
                    : traducir('Todavía no se buscaron.'),
                )}
            </Block>

            <div {...drag.zoneProps}>
              <Block
                titulo={traducir('Ya son tareas')}
                n={aceptadas.length + yaExistian.length}
                Icono={SquareCheck}
                color="var(--green)"
              >
                {[...aceptadas, ...yaExistian].map((r) => (
                  <ActionItemRow key={r.id} {...rowOf(r)} />
                ))}
                {aceptadas.length + yaExistian.length === 0 && (
                  <p className={styles.empty}>
                    {canEdit
                      ? traducir('Ninguna todavía. Confirmá una y aparece acá.')
                      : traducir('Ninguna todavía.')}
                  </p>
                )}
                {canEdit && (
                  <NuevaTareaInput
                    variante="compacta"
                    placeholder={traducir('Nueva tarea de esta reunión…')}
                    onCrear={on.crearTarea}
                  />
                )}
              </Block>
              {drag.overlay}
            </div>

            <Block titulo={traducir('Decisiones')} n={items.decisiones.length} {...LOOKS.decision}>
              {items.decisiones.length > 0
                ? knowledge('decision', items.decisiones)
                : nothing(traducir('Esta reunión no cerró ninguna decisión.'))}
            </Block>
            <Block titulo={traducir('Hitos')} n={items.hitos.length} {...LOOKS.hito}>
              {items.hitos.length > 0
                ? knowledge('hito', items.hitos)
                : nothing(traducir('Esta reunión no contó ningún hito terminado.'))}
            </Block>
            {items.decisiones.length + items.hitos.length > 0 && (
              <p className={styles.note}>
                {traducir(
                  'Las decisiones y los hitos ya quedaron guardados y asociados a sus personas y proyectos: no hay nada que confirmar. Lo que ya existía se muestra apuntando a lo viejo, no se repite.',
                )}
              </p>
            )}
            {canEdit && (
              <Button
                size="sm"
                variant="quiet"
                className={styles.again}
                disabled={extracting}
                icon={
                  extracting ? <Spinner size="xs" /> : <RefreshCw size={13} aria-hidden="true" />
                }
                title={traducir('Volver a buscar accionables en el recap')}
                onClick={() => items.reextraer()}
              >
                {extracting ? traducir('Buscando…') : traducir('Volver a buscar')}
              </Button>
            )}
          </>
        )}
      </div>
    </div>
  );
}

interface BlockProps {
  titulo: string;
  n: number;
  Icono: Icono;
  color: string;
  children: ReactNode;
}

/** In line with the cards below. */
const FLUSH = { paddingInline: 0 };

const Block = ({ children, ...header }: BlockProps) => (
  <section className={styles.block} aria-label={header.titulo}>
    <CabeceraDeGrupo {...header} style={FLUSH} />
    {children}
  </section>
);
