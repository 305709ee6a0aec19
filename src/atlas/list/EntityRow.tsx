/*
 * Draws one line of the entity list: a button with icon, name and badges, and beside it a control
 * for pinning. The row holds no state of its own; selecting, the context menu, dropping and
 * pinning all leave through the handlers in `on`, called with this row's entity. It is memoised,
 * so a redraw is skipped only while every prop stays identical, and `on` must therefore be a
 * stable object. Arrow keys are handled here by looking up neighbours in the DOM, which needs an
 * ancestor marked with data-entity-rows.
 */
import { Link2, Pin, PinOff } from 'lucide-react';
import { type KeyboardEvent, type MouseEvent, memo } from 'react';
import { entityTypeColors } from '../../entities/colours';
import { InsigniaDeOrigen } from '../../entities/InsigniaDeOrigen';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { isUnconfirmed, type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import type { DropOnEntity } from '../dropping/useSoltarEnEntidad';
import { AlsoElsewhere } from '../entity/elsewhere/AlsoElsewhere';
import styles from './EntityRow.module.css';
import { shadowFade } from './shadowFade';

interface EntityRowProps {
  entity: KnowledgeEntity;
  /**
   * Zero is a top row with 12 px on the left. Deeper rows get 16 px a level on top of 8, so depth
   * 1 starts at 24 and depth 2 at 40; they also get the branch sign and a smaller icon.
   */
  depth?: number;
  isSelected: boolean;
  /** The graph beside the list draws others. */
  isDimmed?: boolean;
  /** The keyboard comes to the list at this one. */
  isFirst?: boolean;
  isPinned?: boolean;
  /** As many are pinned as can be. */
  isFull?: boolean;
  /**
   * Goes as it is into data-suelta on the button; undefined leaves the attribute out.
   */
  suelta?: string | undefined;
  on: RowHandlers;
}

/** The same for every row, and as long as the list is there. */
export interface RowHandlers extends Pick<DropOnEntity, 'encima' | 'soltar'> {
  select: (entity: KnowledgeEntity) => void;
  menu: (entity: KnowledgeEntity, event: MouseEvent) => void;
  togglePin: (entity: KnowledgeEntity) => void;
}

export const EntityRow = memo(function EntityRow(props: EntityRowProps) {
  const { entity, depth = 0, isSelected, isFirst = false, isDimmed = false, on } = props;
  const type = tipoDeEntidad(entity);
  const Icono = ICONOS_DE_TIPO[type];
  const isShadow = isUnconfirmed(entity);
  // Being selected beats being dimmed, and being dimmed beats being unconfirmed. An unconfirmed
  // row starts at 0.55 and sinks towards 0.25 without reaching zero, so it stays readable: after
  // 40 days the fade is 0.5, which gives 0.25 + 0.3 * 0.5 = 0.4. A selected row that is
  // unconfirmed still fades this way.
  const opacity = isDimmed && !isSelected ? 0.32 : isShadow ? 0.25 + 0.3 * shadowFade(entity) : 1;
  return (
    <div
      className={styles.row}
      data-selected={isSelected || undefined}
      data-child={depth > 0 || undefined}
      style={{ paddingLeft: depth > 0 ? depth * 16 + 8 : 12 }}
    >
      <button
        type="button"
        className={styles.name}
        data-entity-row=""
        data-suelta={props.suelta}
        onDragOver={(event) => on.encima(event, entity)}
        onDrop={(event) => on.soltar(event, entity)}
        style={{ opacity }}
        aria-current={isSelected || undefined}
        tabIndex={isFirst ? 0 : -1}
        title={isShadow ? whyUnconfirmed(entity) : undefined}
        onClick={() => on.select(entity)}
        onKeyDown={moveByArrows}
        onContextMenu={(event) => {
          // Without this the browser's own menu would open as well.
          event.preventDefault();
          on.menu(entity, event);
        }}
      >
        {depth > 0 && (
          <span className={styles.branch} aria-hidden="true">
            └
          </span>
        )}
        <span className={styles.icon} style={{ color: entityTypeColors[type] }}>
          <Icono size={depth > 0 ? 12 : 14} aria-hidden="true" />
        </span>
        <span className={styles.text}>{entity.canonical_name}</span>
        <Badges entity={entity} />
      </button>
      {!entity.es_yo && (
        <PinControl
          isPinned={props.isPinned ?? false}
          isFull={props.isFull ?? false}
          onToggle={() => on.togglePin(entity)}
        />
      )}
    </div>
  );
});

/** From row to row, without a stop at what stands in them. */
function moveByArrows(event: KeyboardEvent<HTMLElement>) {
  // Any other key gives undefined and returns below, so Enter, Space and Tab keep their usual
  // effect on a button.
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
  const list = event.currentTarget.closest('[data-entity-rows]');
  if (!step || !list) return;
  // Read anew at each key press, in document order: rows that stand above the list come first, and
  // only those that are drawn at that moment can be reached.
  const names = [...list.querySelectorAll<HTMLElement>('[data-entity-row]')];
  // Past either end the index hits nothing: with three rows, down from the last asks for names[3]
  // and up from the first for names[-1], both undefined.
  const next = names[names.indexOf(event.currentTarget) + step];
  if (!next) return;
  // Called only once there is a row to go to, so at the ends the key still scrolls the list.
  event.preventDefault();
  next.focus();
}

function Badges({ entity }: Pick<EntityRowProps, 'entity'>) {
  const { external_source: source, linked_email: email, link_status, es_yo } = entity;
  // Any other status, or none, reads as pending, but only where there is an email to show.
  const isAccepted = link_status === 'accepted';
  return (
    <>
      {es_yo && (
        <span
          className={styles.self}
          title={traducir('Sos vos: el nombre sale de tu perfil y «yo» la nombra')}
        >
          {traducir('Vos')}
        </span>
      )}
      <AlsoElsewhere entity={entity} className={styles.badge} />
      {source && (
        <span
          className={styles.badge}
          title={
            source === 'clickup'
              ? traducir('Sincronizada con ClickUp')
              : traducir('Sincronizada con Jira')
          }
        >
          <InsigniaDeOrigen origen={source} />
        </span>
      )}
      {email && (
        <span
          className={styles.link}
          data-accepted={isAccepted || undefined}
          title={[
            `${traducir('Vinculado a')} ${email}`,
            isAccepted ? traducir('aceptado') : traducir('pendiente'),
          ].join(' · ')}
        >
          <Link2 size={12} aria-hidden="true" />
        </span>
      )}
    </>
  );
}

interface PinControlProps {
  isPinned: boolean;
  isFull: boolean;
  onToggle: () => void;
}

function PinControl({ isPinned, isFull, onToggle }: PinControlProps) {
  // A full set blocks new pins only; one that is already pinned can still be let go. A blocked
  // button is marked with aria-disabled and loses its click handler instead of being disabled
  // outright, and its title gives the reason.
  const isBlocked = isFull && !isPinned;
  const label = isPinned ? traducir('Dejar de fijar') : traducir('Fijar arriba');
  return (
    <button
      type="button"
      tabIndex={-1}
      className={styles.pin}
      data-pinned={isPinned || undefined}
      aria-label={label}
      aria-pressed={isPinned}
      aria-disabled={isBlocked}
      title={isBlocked ? traducir('Ya hay 5 fijadas: soltá una para fijar otra') : label}
      onClick={isBlocked ? undefined : onToggle}
    >
      <Pin size={12} aria-hidden="true" />
      {isPinned && <PinOff size={12} aria-hidden="true" />}
    </button>
  );
}

/**
 * Gives the tooltip of a faded row. With one source and 12 days it joins three parts: unconfirmed,
 * 1 source, 12 days. Zero or unknown days make the last part falsy, and the filter drops it
 * together with its separator.
 */
function whyUnconfirmed({ evidencia = 0, dias_activos_sin_mencion: days }: KnowledgeEntity) {
  return [
    traducir('Sin confirmar'),
    `${evidencia} ${evidencia === 1 ? traducir('fuente') : traducir('fuentes')}`,
    days && `${days} ${traducir('días de actividad sin volver a aparecer')}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
