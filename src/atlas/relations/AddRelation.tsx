import { ArrowUp, Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { ElegirEntidad } from '../../entities/picker/ElegirEntidad';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { relacionadasDeEntidad } from '../../records/task';
import { MenuDeOpciones } from '../../ui/kit';
import { useAtlasActions, useAtlasHost } from '../contexts';
import { useEntityWiki } from '../wiki/useEntityWiki';
import { RELATION_KINDS, type RelationKind } from './kinds';
import styles from './Relations.module.css';
import { endsOf, type RelationSlot } from './slots';

interface AddRelationProps {
  entity: KnowledgeEntity;
  slot: RelationSlot;
  /** Those that it can't be related to in this way, or is already. */
  sin: readonly KnowledgeEntity[];
}

/** Relates an entity to another one. Between organizations one says first what they are to each other. */
export function AddRelation({ entity, slot, sin }: AddRelationProps) {
  const { workspaceId } = useAtlasHost();
  const { onManageHardRelation } = useAtlasActions();
  const { coocById } = useEntityWiki(entity);
  const button = useRef<HTMLButtonElement>(null);
  const [step, setStep] = useState<'kind' | 'target' | null>(null);
  const [kind, setKind] = useState<RelationKind | null>(null);
  const ancla = step && button.current?.getBoundingClientRect();

  const relate = (other: KnowledgeEntity) => {
    const ends = endsOf(kind?.direction ?? slot.direction, entity.id, other.id);
    void onManageHardRelation({ action: 'add', ...ends, type: kind?.dbType ?? 'hierarchy' });
  };
  const open = () => {
    setKind(null);
    setStep(step ? null : slot.needsRelationTypeSelect ? 'kind' : 'target');
  };
  const Icono = slot.subGroup === 'parent' ? ArrowUp : Plus;
  return (
    <>
      <button
        ref={button}
        type="button"
        className={styles.add}
        aria-expanded={step !== null}
        onClick={open}
      >
        <Icono size={11} aria-hidden="true" />
        {slot.btnLabel}
      </button>
      {step === 'kind' && (
        <MenuDeOpciones
          forma="lista"
          ancla={ancla}
          aviso={{ texto: traducir('Agregar relación del tipo:') }}
          acciones={RELATION_KINDS().map((each) => ({
            key: each.type,
            label: each.label,
            mantenerAbierto: true,
            onClick() {
              setKind(each);
              setStep('target');
            },
          }))}
          onCerrar={() => setStep(null)}
        />
      )}
      {step === 'target' && ancla && (
        <ElegirEntidad
          tipo={slot.targetType}
          workspaceId={workspaceId}
          buscar={slot.targetPlaceholder}
          juntas={coocById}
          sin={[entity.id, ...sin.map(({ id }) => id)]}
          contexto={{
            title: entity.canonical_name,
            relatedEntities:
              tipoDeEntidad(entity) === 'category' ? null : relacionadasDeEntidad(entity),
          }}
          ancla={ancla}
          boton={button}
          volver={kind && { label: traducir('← Cambiar tipo'), onClick: () => setStep('kind') }}
          onElegir={(other) => {
            setStep(null);
            if (other) relate(other);
          }}
          onCerrar={() => setStep(null)}
        />
      )}
    </>
  );
}
