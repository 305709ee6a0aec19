import { Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { ChipDeEntidadQuitable } from '../../entities/ChipDeEntidadQuitable';
import { MentionChip } from '../../entities/MentionChip';
import { ChipSelectorDeEntidad } from '../../entities/picker/ChipSelectorDeEntidad';
import { ElegirEntidad } from '../../entities/picker/ElegirEntidad';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { extrasOf, hasExtras, mainOf, type SlotWithExtras } from '../store/changes';
import type { ItemOfRecap } from '../store/leftovers';
import type { ItemChanges } from '../store/useItemChanges';
import styles from './ActionItemRow.module.css';
import { SLOTS } from './slots';

interface SlotChipsProps {
  r: ItemOfRecap;
  on: ItemChanges;
  workspaceId: string;
  editable: boolean;
  /** The kind that the list is grouped by needs no name. */
  ocultar: string | null;
}

/** Whose it is, and the organization and projects that it belongs to. */
export function SlotChips({ r, on, workspaceId, editable, ocultar }: SlotChipsProps) {
  const contexto = { title: r.title, excludeTaskId: r.task_id };
  return SLOTS.map(({ tipo, ...texts }) => {
    const main = mainOf(r, tipo);
    const extras = extrasOf(r, tipo);
    if (!editable) {
      const shown = main && tipo !== ocultar ? [main, ...extras] : extras;
      return shown.map(({ id, canonical_name: nombre }) => (
        <MentionChip key={id} tipo={tipo} id={id} nombre={nombre} />
      ));
    }
    return (
      <span key={tipo} className={styles.slot}>
        <ChipSelectorDeEntidad
          tipo={tipo}
          workspaceId={workspaceId}
          contexto={contexto}
          {...texts}
          ent={main && { id: main.id, nombre: main.canonical_name }}
          soloIcono={tipo === ocultar || (!main && tipo !== 'person')}
          onElegir={(entity) => void on.asignarEntidad(r, tipo, entity)}
        />
        {hasExtras(tipo) && <Extras r={r} on={on} workspaceId={workspaceId} tipo={tipo} />}
      </span>
    );
  });
}

interface ExtrasProps extends Pick<SlotChipsProps, 'r' | 'on' | 'workspaceId'> {
  tipo: SlotWithExtras;
}

/** Those besides the main one, and a way to add another. */
function Extras({ r, on, workspaceId, tipo }: ExtrasProps) {
  const [ancla, setAncla] = useState<DOMRect | null>(null);
  const boton = useRef<HTMLButtonElement>(null);
  const main = mainOf(r, tipo);
  const extras = extrasOf(r, tipo);
  if (!main) return null;

  const label =
    tipo === 'project' ? traducir('Sumar otro proyecto') : traducir('Sumar otra persona');
  const taken = [main, ...extras].map(({ id }) => id);
  const add = (entity: KnowledgeEntity | null) => {
    setAncla(null);
    if (!entity || taken.includes(Number(entity.id))) return;
    void on.cambiarExtras(r, tipo, [...extras, entity]);
  };
  return (
    <>
      {extras.map(({ id, canonical_name: nombre }) => (
        <ChipDeEntidadQuitable
          key={id}
          tipo={tipo}
          id={id}
          nombre={nombre}
          tamano="md"
          quitarTitle={traducir('Sacar a {{nombre}}', { nombre })}
          onQuitar={() =>
            void on.cambiarExtras(
              r,
              tipo,
              extras.filter((extra) => extra.id !== id),
            )
          }
        />
      ))}
      <button
        ref={boton}
        type="button"
        className={styles.add}
        title={label}
        aria-label={label}
        aria-haspopup="dialog"
        aria-expanded={ancla !== null}
        onClick={(event) => {
          event.stopPropagation();
          setAncla(ancla ? null : event.currentTarget.getBoundingClientRect());
        }}
      >
        <Plus size={10} aria-hidden="true" />
      </button>
      {ancla && (
        <ElegirEntidad
          tipo={tipo}
          workspaceId={workspaceId}
          ancla={ancla}
          boton={boton}
          sin={taken}
          onElegir={add}
          onCerrar={() => setAncla(null)}
        />
      )}
    </>
  );
}
