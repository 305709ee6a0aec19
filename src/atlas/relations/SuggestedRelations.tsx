/*
 * Shows the connections that are only suggested, each as a pill with three buttons: open the
 * entity, save the relation, or stop suggesting it. Saving goes through onManageHardRelation, with
 * the ends worked out from the slot that the entity's type has for the other's type. Where that
 * slot needs a kind of relation, a menu asks for it first and the choice then takes the same path
 * through save.
 */
import { Check, Sparkles, X } from 'lucide-react';
import { useRef, useState } from 'react';
import { entityPillStyle } from '../../entities/pillStyle';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { MenuDeOpciones } from '../../ui/kit';
import { useTheme } from '../../ui/theme';
import { useAtlasActions, useAtlasHost } from '../contexts';
import type { Connection } from './connections';
import { RELATION_KINDS, type RelationKind } from './kinds';
import groups from './Relations.module.css';
import { SectionCard } from './SectionCard';
import styles from './SuggestedRelations.module.css';
import { endsOf, relationSlotsFor } from './slots';

interface SuggestedRelationsProps {
  entity: KnowledgeEntity;
  suggested: readonly Connection[];
  onIgnore: (other: KnowledgeEntity) => void;
}

/** Relations that nobody has saved, though much speaks for them. */
export function SuggestedRelations({ entity, suggested, onIgnore }: SuggestedRelationsProps) {
  const { canWrite } = useAtlasHost();
  // Suggestions are there to be decided on, so readers without write access don't get the card. An
  // empty list leaves no bare header behind either.
  if (suggested.length === 0 || !canWrite) return null;
  return (
    <SectionCard
      titulo={traducir('Sugeridas')}
      n={suggested.length}
      Icono={Sparkles}
      color="var(--purple)"
      ayuda={traducir('Detectadas por la IA. Guardá las que valgan la pena con el tilde.')}
    >
      <div className={groups.chips}>
        {suggested.map((connection) => (
          <Suggestion
            key={connection.entity.id}
            entity={entity}
            connection={connection}
            onIgnore={() => onIgnore(connection.entity)}
          />
        ))}
      </div>
    </SectionCard>
  );
}

interface SuggestionProps {
  entity: KnowledgeEntity;
  connection: Connection;
  onIgnore: () => void;
}

function Suggestion({ entity, connection, onIgnore }: SuggestionProps) {
  // Just the suggestions drawn from insights carry seen; the others get the general tooltip. With
  // together 4 and lift 3 it speaks of 4 texts and 3 times more than expected, the lift being
  // rounded to a whole number.
  const { entity: other, type, seen } = connection;
  const { onSelectEntity, onManageHardRelation } = useAtlasActions();
  const { isDark } = useTheme();
  // The menu is anchored to the whole pill, not to the button that opened it.
  const pill = useRef<HTMLSpanElement>(null);
  const [isAsking, setAsking] = useState(false);
  const Icono = ICONOS_DE_TIPO[tipoDeEntidad(other)];
  // The first slot for the type decides, even if the entity has several for it. Without one, save
  // falls back to its defaults and no kind is asked for.
  const slot = relationSlotsFor(tipoDeEntidad(entity)).find(
    ({ targetType }) => targetType === type,
  );

  // Called without a kind, it stores a plain hierarchy in the slot's direction. A chosen kind
  // brings its dbType, and its direction if it has one; otherwise the slot's applies, and last of
  // all as_from, with this entity as the first end.
  const save = (kind?: RelationKind) => {
    const ends = endsOf(kind?.direction ?? slot?.direction ?? 'as_from', entity.id, other.id);
    void onManageHardRelation({ action: 'add', ...ends, type: kind?.dbType ?? 'hierarchy' });
  };
  return (
    <span
      ref={pill}
      className={styles.suggestion}
      title={
        seen
          ? traducir('Juntas en {{n}} textos, {{veces}} veces más de lo esperado', {
              n: seen.together,
              veces: Math.round(seen.lift),
            })
          : traducir('Sugerencia IA')
      }
      style={entityPillStyle(type, isDark, {
        tamano: 'lg',
        intensidad: 'marca',
        confirmado: false,
      })}
    >
      <button type="button" onClick={() => onSelectEntity(other)}>
        <Icono size={11} aria-hidden="true" />
        {other.canonical_name}
      </button>
      <button
        type="button"
        title={traducir('Guardar relación')}
        aria-label={`${traducir('Guardar relación')}: ${other.canonical_name}`}
        onClick={() => (slot?.needsRelationTypeSelect ? setAsking(true) : save())}
      >
        <Check size={12} aria-hidden="true" />
      </button>
      <button
        type="button"
        title={traducir('No sugerir más')}
        aria-label={`${traducir('No sugerir más')}: ${other.canonical_name}`}
        onClick={onIgnore}
      >
        <X size={12} aria-hidden="true" />
      </button>
      {isAsking && (
        <MenuDeOpciones
          forma="lista"
          ancla={pill.current?.getBoundingClientRect()}
          aviso={{ texto: traducir('Agregar relación del tipo:') }}
          acciones={RELATION_KINDS().map((kind) => ({
            key: kind.type,
            label: kind.label,
            // This is where the relation is saved when a kind is needed; closing the menu without
            // a choice sends nothing.
            onClick: () => save(kind),
          }))}
          onCerrar={() => setAsking(false)}
        />
      )}
    </span>
  );
}
