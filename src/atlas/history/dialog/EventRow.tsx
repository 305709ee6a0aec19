/*
 * Draws one event of the history as a list item: icon, entity name, a line of text, origin and
 * time, with more facts below when it is expanded. The words come from eventText, eventFacts and
 * originLabel, so this code only decides what is shown and when. The row holds no state of its
 * own: the parent says whether it is expanded and is told of each click on the toggle. Choosing a
 * name or a link in an old article selects that entity and closes the modal through the same
 * onClose.
 */
import {
  ArchiveRestore,
  BookOpenText,
  ChevronDown,
  CirclePlus,
  Gavel,
  History,
  Merge,
  PenLine,
  Quote,
  SlidersHorizontal,
  Trash2,
} from 'lucide-react';
import { escribirFecha, traducir } from '../../../i18n';
import type { AtlasHistoryEvent } from '../../../records/atlas';
import { classes } from '../../../ui/classes';
import type { Icono } from '../../../ui/kit';
import { useAtlasActions, useAtlasData } from '../../contexts';
import { eventFacts, eventText, originLabel } from './eventText';
import styles from './history.module.css';
import { VersionArticle } from './VersionArticle';

/**
 * Keyed by accion. An action without an entry is still drawn, with the History icon.
 */
const ICONS: Record<string, Icono> = {
  creada: CirclePlus,
  renombrada: PenLine,
  editada: SlidersHorizontal,
  eliminada: Trash2,
  fusionada: Merge,
  restaurada: ArchiveRestore,
  borrada: Trash2,
  wiki: BookOpenText,
  wikis_del_dia: BookOpenText,
  aporte: Quote,
  aporte_retirado: Quote,
  definicion: Gavel,
  definicion_descartada: Gavel,
};

/** After these the entity is no longer there. */
const GONE = ['borrada', 'eliminada', 'fusionada'];

interface EventRowProps {
  event: AtlasHistoryEvent;
  isExpanded: boolean;
  onToggle: () => void;
  onClose: () => void;
}

export function EventRow({ event, isExpanded, onToggle, onClose }: EventRowProps) {
  const { id, at, accion, origen, entity_name: name, detalle } = event;
  // The own-property check keeps an action such as "constructor" from finding what every object
  // inherits, which is no icon.
  const Icon = (Object.hasOwn(ICONS, accion) && ICONS[accion]) || History;
  const line = eventText(event);
  // A day's tally of rewritten wikis is drawn as a plain line, without name, origin, time or
  // toggle.
  if (accion === 'wikis_del_dia') {
    return (
      <li className={styles.brief}>
        <Icon size={13} /> {line}
      </li>
    );
  }
  const facts = eventFacts(event);
  // Only an event whose detalle says con_cuerpo offers its article; the text itself is not in the
  // event and is fetched by VersionArticle.
  const hasArticle = accion === 'wiki' && detalle?.con_cuerpo === true;
  // Without facts or an article the toggle gives way to an empty span, and isExpanded has no
  // effect.
  const hasMore = facts.length > 0 || hasArticle;
  return (
    <li className={styles.event}>
      <div className={styles.head}>
        <span className={styles.icon}>
          <Icon size={14} />
        </span>
        <div className={styles.words}>
          {name && <EntityName event={event} name={name} onClose={onClose} />}
          <p className={classes(styles.line, !name && styles.alone, isExpanded && styles.whole)}>
            {line}
          </p>
        </div>
        <span className={styles.origin} data-origin={origen}>
          {originLabel(event)}
          {detalle?.reconstruido === true && origen !== 'desconocido' && (
            <span
              title={traducir(
                'Reconstruido de lo que la base sabía antes de que existiera el historial',
              )}
            >
              <History size={11} />
            </span>
          )}
        </span>
        <time dateTime={at}>{escribirFecha(at, { hour: '2-digit', minute: '2-digit' })}</time>
        {hasMore ? (
          <button
            type="button"
            className={styles.toggle}
            aria-expanded={isExpanded}
            aria-label={[traducir('Ver más'), name, line].filter(Boolean).join(': ')}
            onClick={onToggle}
          >
            <ChevronDown size={14} />
          </button>
        ) : (
          <span className={styles.noToggle} />
        )}
      </div>
      {isExpanded && hasMore && (
        <dl className={styles.facts}>
          {facts.map(({ label, value, isOld }) => (
            <div key={label} className={classes(isOld && styles.old)}>
              <dt>{label}</dt>
              <dd>{value}</dd>
            </div>
          ))}
          {hasArticle && <VersionArticle eventId={id} onClose={onClose} />}
        </dl>
      )}
    </li>
  );
}

/**
 * The name is a button only while the entity can still be opened, and bold text otherwise.
 */
function EntityName({
  event: { accion, entity_id },
  name,
  onClose,
}: {
  event: AtlasHistoryEvent;
  name: string;
  onClose: () => void;
}) {
  const { entityById } = useAtlasData();
  const { onSelectEntity } = useAtlasActions();
  // An event tells of the past, so an entity may be missing from the map even when its action
  // isn't in GONE, for instance if it was deleted later. The map is keyed by strings, hence
  // String.
  const entity = GONE.includes(accion) ? null : entityById.get(String(entity_id));
  if (!entity) return <b className={styles.name}>{name}</b>;
  return (
    <button
      type="button"
      className={styles.name}
      title={traducir('Abrir en el Atlas')}
      onClick={() => {
        onSelectEntity(entity, 'info');
        onClose();
      }}
    >
      {name}
    </button>
  );
}
