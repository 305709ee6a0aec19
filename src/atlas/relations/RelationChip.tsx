/*
 * Shows one connection as a pill that opens a menu: go to the other entity, change the kind of
 * relation, or remove it. Changes go out through onManageHardRelation, and while isBeingSaved
 * holds for the relation the pill is disabled and shows a spinner. Changing the kind is offered
 * between two organizations, and both kinds of change need write access and a relation row.
 */
import { ExternalLink, Unlink } from 'lucide-react';
import { useRef, useState } from 'react';
import { entityPillStyle } from '../../entities/pillStyle';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { MenuDeOpciones } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useTheme } from '../../ui/theme';
import { useAtlasActions, useAtlasHost } from '../contexts';
import { isBeingSaved } from '../operations/useRelationChanges';
import type { Connection } from './connections';
import { RELATION_KINDS, relationKindOf } from './kinds';
import styles from './Relations.module.css';
import { endsOf } from './slots';

interface RelationChipProps {
  /** The entity on the screen. */
  entity: KnowledgeEntity;
  connection: Connection;
  onRemove: (other: KnowledgeEntity) => void;
}

/** Somebody or something that an entity is related to, and what can be done about that. */
export function RelationChip({ entity, connection, onRemove }: RelationChipProps) {
  // connectionsOf gives a relation and isSource to saved connections alone. An inherited one
  // therefore has nothing to change or remove, and its menu just leads to the entity.
  const { entity: other, type, state, relation, isSource = true } = connection;
  const { canWrite } = useAtlasHost();
  const { onSelectEntity, onManageHardRelation } = useAtlasActions();
  const { isDark } = useTheme();
  const chip = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  const isPending = relation !== undefined && isBeingSaved(relation);
  const areOrganizations = tipoDeEntidad(entity) === 'organization' && type === 'organization';
  // The direction matters as well as the stored type: one client row reads differently from each
  // end.
  const kind =
    relation && areOrganizations ? relationKindOf(relation.relation_type, isSource) : undefined;

  const retype =
    relation && areOrganizations
      ? RELATION_KINDS().map((each) => ({
          key: each.type,
          label: each.label,
          grupo: traducir('Tipo de relación'),
          activo: each.type === kind?.type,
          onClick: () => {
            // A kind with a direction of its own may turn the relation round. One without keeps
            // the present direction, so choosing it doesn't swap the ends.
            const direction = each.direction ?? (isSource ? 'as_from' : 'as_to');
            const ends = endsOf(direction, entity.id, other.id);
            void onManageHardRelation({ action: 'update_type', ...ends, type: each.dbType });
          },
        }))
      : [];
  return (
    <>
      <button
        ref={chip}
        type="button"
        className={styles.chip}
        data-inherited={state === 'inherited' || undefined}
        data-pending={isPending || undefined}
        title={titleOf(connection, isPending)}
        disabled={isPending}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        style={entityPillStyle(type, isDark, {
          tamano: 'lg',
          intensidad: 'marca',
          destino: true,
          confirmado: state === 'saved',
        })}
        onClick={() => setOpen(!isOpen)}
      >
        {isPending && <Spinner size="xs" color="current" />}
        {kind && <small>{kind.label}</small>}
        {other.canonical_name}
      </button>
      {isOpen && (
        <MenuDeOpciones
          forma="lista"
          ancla={chip.current?.getBoundingClientRect()}
          etiqueta={other.canonical_name}
          acciones={[
            {
              label: traducir('Ver en Atlas'),
              Icono: ExternalLink,
              grupo: 'ver',
              onClick: () => onSelectEntity(other),
            },
            ...(canWrite ? retype : []),
            canWrite &&
              relation && {
                label: traducir('Quitar relación'),
                Icono: Unlink,
                grupo: 'quitar',
                peligro: true,
                // The other entity is reported first, so that it is already ignored when the
                // relation goes and doesn't come back as a suggestion. The ends are given as seen
                // from the screen, which needn't be the direction of the stored row.
                onClick() {
                  onRemove(other);
                  void onManageHardRelation({ action: 'remove', from: entity.id, to: other.id });
                },
              },
          ]}
          onCerrar={() => setOpen(false)}
        />
      )}
    </>
  );
}

/**
 * Saving outranks the state. Whatever isn't inherited reads as saved, so this isn't meant for
 * suggestions.
 */
function titleOf({ state }: Connection, isPending: boolean): string {
  if (isPending) return traducir('Guardando…');
  return state === 'inherited'
    ? traducir('Heredada del proyecto padre')
    : traducir('Relación guardada');
}
