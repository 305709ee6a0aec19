import { AudioLines, CircleDashed } from 'lucide-react';
import { type CSSProperties, useRef, useState } from 'react';
import type { RowId } from '../../backend/events';
import { ChipConIcono } from '../../entities/ChipConIcono';
import { entityTypeColors } from '../../entities/colours';
import { ElegirEntidad } from '../../entities/picker/ElegirEntidad';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { horaDeFecha } from '../../records/days';
import { Button } from '../../ui/Button';
import { ActionItemRow } from '../row/ActionItemRow';
import type { ItemOfRecap } from '../store/leftovers';
import type { useActionItems } from '../store/useActionItems';
import styles from './DayActionItemsView.module.css';
import { type DayGrouping, type GroupOfItems, textsOf } from './groups';

interface DayActionItemGroupProps {
  group: GroupOfItems;
  mode: DayGrouping;
  items: ReturnType<typeof useActionItems>;
  workspaceId: string;
  /** Its proposals can be confirmed together. */
  conConfirmar: boolean;
  onAbrirRecap: (recapId: RowId) => void;
}

/** The rows of one recap, or of one entity. */
export function DayActionItemGroup({
  group,
  mode,
  items,
  workspaceId,
  conConfirmar,
  onAbrirRecap,
}: DayActionItemGroupProps) {
  const { filas, etiqueta, detalle, entidad, meetingId } = group;
  const { on, ocupadas, aceptandoLote } = items;
  const propias = filas.filter(({ can_edit }) => can_edit);
  const isOfRecap = mode === 'reunion';
  const color = entidad === null || isOfRecap ? 'entity' : mode;
  const Icono = isOfRecap ? AudioLines : entidad ? ICONOS_DE_TIPO[mode] : CircleDashed;
  return (
    <section className={styles.group} aria-label={etiqueta}>
      <header>
        <span
          className={styles.tile}
          style={{ '--kind': entityTypeColors[color] } as CSSProperties}
        >
          <Icono size={14} aria-hidden="true" />
        </span>
        <h3 title={etiqueta}>
          {etiqueta}
          {detalle && <small>{detalle}</small>}
        </h3>
        {propias.length > 0 &&
          (mode === 'person' || mode === 'project' || mode === 'organization') && (
            <Reassign
              mode={mode}
              workspaceId={workspaceId}
              filas={propias}
              actual={group.entidad?.id ?? null}
              asignar={on.asignarVarias}
            />
          )}
        {meetingId && (
          <Button
            size="sm"
            variant="quiet"
            title={traducir('Abrir este recap')}
            onClick={() => onAbrirRecap(meetingId)}
          >
            {traducir('Abrir')}
          </Button>
        )}
        <span className={styles.count}>{filas.length}</span>
        {conConfirmar && propias.length > 1 && (
          <Button
            size="sm"
            disabled={aceptandoLote}
            busy={aceptandoLote && propias.some(({ id }) => ocupadas.has(id))}
            title={traducir('Crear las tareas de todo este grupo')}
            onClick={() => void on.aceptarVarias(propias)}
          >
            {traducir('Confirmar las {{n}}', { n: propias.length })}
          </Button>
        )}
      </header>
      {filas.map((r) => (
        <ActionItemRow
          key={r.id}
          r={r}
          on={on}
          workspaceId={workspaceId}
          ocupada={ocupadas.has(r.id)}
          ocultar={mode}
          origen={!isOfRecap && <ActionItemOriginChip r={r} onAbrirRecap={onAbrirRecap} />}
        />
      ))}
    </section>
  );
}

interface ReassignProps {
  filas: ItemOfRecap[];
  /** Whom they belong to. */
  actual: number | null;
  mode: 'person' | 'project' | 'organization';
  workspaceId: string;
  asignar: ReturnType<typeof useActionItems>['on']['asignarVarias'];
}

/** Gives all rows of the group, as they are when it opens, to somebody else. */
function Reassign({ filas, actual, mode, workspaceId, asignar }: ReassignProps) {
  const [open, setOpen] = useState<{ ancla: DOMRect; filas: ItemOfRecap[] } | null>(null);
  const boton = useRef<HTMLButtonElement>(null);
  return (
    <>
      <Button
        ref={boton}
        size="sm"
        variant="quiet"
        title={textsOf(mode).reasignar}
        aria-haspopup="dialog"
        aria-expanded={open !== null}
        onClick={({ currentTarget }) =>
          setOpen(open ? null : { ancla: currentTarget.getBoundingClientRect(), filas })
        }
      >
        {traducir('Reasignar')}
      </Button>
      {open && (
        <ElegirEntidad
          tipo={mode}
          workspaceId={workspaceId}
          actual={actual}
          ancla={open.ancla}
          boton={boton}
          onCerrar={() => setOpen(null)}
          onElegir={(entity) => {
            setOpen(null);
            void asignar(open.filas, mode, entity);
          }}
        />
      )}
    </>
  );
}

/** The recap that a row came out of. */
function ActionItemOriginChip({
  r,
  onAbrirRecap,
}: {
  r: ItemOfRecap;
  onAbrirRecap: (recapId: RowId) => void;
}) {
  const text = [r.meeting_name, horaDeFecha(r.meeting_at)].filter(Boolean).join(' · ');
  return (
    <ChipConIcono
      Icono={AudioLines}
      texto={text}
      title={`${text} — ${traducir('Abrir este recap')}`}
      onClick={(event) => {
        event.stopPropagation();
        onAbrirRecap(r.meeting_id);
      }}
    />
  );
}
