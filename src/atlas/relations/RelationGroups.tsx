/*
 * Sorts the kept connections into groups by type and draws each with its chips and the controls
 * for adding more. relationSlotsFor says which relations the entity's type can have; RelationGroup
 * narrows those slots to the ones still open. For a project, the project group splits into parent
 * and sub-projects, because there the direction of a relation carries the meaning.
 */
import { Fragment } from 'react';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { useAtlasData, useAtlasHost } from '../contexts';
import { AddRelation } from './AddRelation';
import type { Connection } from './connections';
import { RelationChip } from './RelationChip';
import styles from './Relations.module.css';
import { type LinkedType, type RelationSlot, relationSlotsFor } from './slots';

interface RelationGroupsProps {
  entity: KnowledgeEntity;
  /** Saved and inherited ones. */
  kept: readonly Connection[];
  /** What somebody takes off isn't suggested to them a moment later. */
  onRemove: (other: KnowledgeEntity) => void;
}

/** What an entity is related to, by kind, with the way to add more. */
export function RelationGroups({ entity, kept, onRemove }: RelationGroupsProps) {
  const isProject = tipoDeEntidad(entity) === 'project';
  const groups: { title: string; type: LinkedType }[] = [
    { title: traducir('Personas'), type: 'person' },
    { title: traducir('Organizaciones'), type: 'organization' },
    { title: traducir('Proyectos'), type: 'project' },
    { title: traducir('Etiquetas'), type: 'entity' },
  ];
  const slots = relationSlotsFor(tipoDeEntidad(entity));
  const drawn = groups.map(({ title, type }) => {
    const items = kept.filter((connection) => connection.type === type);
    // Slots are matched by target type like the items, so a group without connections still
    // appears where something can be added.
    const own = slots.filter(({ targetType }) => targetType === type);
    if (!isProject || type !== 'project') {
      return (
        <RelationGroup
          key={type}
          entity={entity}
          title={title}
          items={items}
          slots={own}
          onRemove={onRemove}
        />
      );
    }
    // A project that is the relation's source is the child, so the other end is its parent. With
    // Login → Portal stored, Login lists Portal as parent and Portal lists Login as sub-project. A
    // connection without isSource falls among the children.
    const [parents, children] = [true, false].map((isParent) =>
      items.filter(({ isSource = false }) => isSource === isParent),
    );
    const of = (part: RelationSlot['subGroup']) => own.filter(({ subGroup }) => subGroup === part);
    return (
      <Fragment key={type}>
        <RelationGroup
          entity={entity}
          title={traducir('Padre')}
          onRemove={onRemove}
          items={parents ?? []}
          slots={of('parent')}
        />
        <RelationGroup
          entity={entity}
          title={traducir('Sub-proyectos')}
          onRemove={onRemove}
          items={children ?? []}
          slots={of('children')}
        />
      </Fragment>
    );
  });
  return <div className={styles.groups}>{drawn}</div>;
}

interface RelationGroupProps extends Pick<RelationGroupsProps, 'entity' | 'onRemove'> {
  title: string;
  items: readonly Connection[];
  slots: readonly RelationSlot[];
}

function RelationGroup({ entity, title, items, slots, onRemove }: RelationGroupProps) {
  const { canWrite } = useAtlasHost();
  const { allEntities, jerarquia } = useAtlasData();
  // Inherited connections are left out on purpose: they take up no room in a slot, and they can
  // still be saved as relations of the entity's own.
  const saved = items.filter(({ state }) => state === 'saved').map((item) => item.entity);
  // A slot without maxCount stays open. With a maxCount of 1, one saved item closes it, as 1 < 1
  // is false. Readers get no open slots, so their empty groups vanish below.
  const open = canWrite ? slots.filter(({ maxCount = Infinity }) => saved.length < maxCount) : [];
  if (items.length === 0 && open.length === 0) return null;
  /** What it is part of can't become a part of it, nor the other way round. */
  const unfit = ({ subGroup }: RelationSlot) => {
    switch (subGroup) {
      case 'children':
        // Taking an ancestor as a child would close a loop in the hierarchy. Siblings are held
        // back too.
        return [...jerarquia.getAncestors(entity.id), ...jerarquia.getSiblings(entity.id)];
      case 'parent':
        // The same loop from the other side: whatever already lies below this entity can't be its
        // parent.
        return allEntities.filter(({ id }) => jerarquia.isAncestorOf(entity.id, id));
      default:
        return [];
    }
  };
  return (
    <section className={styles.group}>
      <h4>{title}</h4>
      <div className={styles.chips}>
        {items.map((connection) => (
          <RelationChip
            key={connection.entity.id}
            entity={entity}
            connection={connection}
            onRemove={onRemove}
          />
        ))}
        {open.map((slot) => (
          <AddRelation
            key={`${slot.direction}-${slot.targetType}`}
            entity={entity}
            slot={slot}
            sin={[...saved, ...unfit(slot)]}
          />
        ))}
      </div>
    </section>
  );
}
