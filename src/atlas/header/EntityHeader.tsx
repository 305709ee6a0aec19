import { Mic, Trash2 } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useState } from 'react';
import { entityTypeColors } from '../../entities/colours';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { isUnconfirmed, type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { IconButton } from '../../ui/Button';
import { ConfirmarAccionModal } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useAtlasHost } from '../contexts';
import { AlsoElsewhere } from '../entity/elsewhere/AlsoElsewhere';
import { useIsUnderWay } from '../operations/underWay';
import { IconBadge } from '../pieces/IconBadge';
import { spokenAliases } from '../search';
import styles from './EntityHeader.module.css';
import { HeaderActions, type HeaderPanel } from './HeaderActions';
import { MergePanel } from './MergePanel';
import { RenameField } from './RenameField';
import { TypePanel } from './TypePanel';
import { UnconfirmedNotice } from './UnconfirmedNotice';
import { useVoiceOf } from './useVoiceOf';

/** What the header is asking about, one thing at a time. */

interface EntityHeaderProps {
  entity: KnowledgeEntity;
  /** What the page itself offers, such as the export. */
  acciones?: ReactNode;
}

/**
 * Who or what an entity is, and what can be done to it as a whole. Each entity needs a header of its own (`key`), so
 * that nothing that was begun for one is asked about the next.
 */
export function EntityHeader({ entity, acciones }: EntityHeaderProps) {
  const [panel, setPanel] = useState<HeaderPanel>(null);
  const [merging, setMerging] = useState<KnowledgeEntity | null>(null);
  const type = tipoDeEntidad(entity);
  const aliases = spokenAliases(entity);
  const close = () => setPanel(null);
  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    if (event.key !== 'Escape' || !panel || event.nativeEvent.isComposing) return;
    event.stopPropagation();
    // Back to the button that opened it.
    event.currentTarget.querySelector<HTMLElement>('[aria-pressed="true"]')?.focus();
    close();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the buttons in it do the same.
    <header className={styles.header} onKeyDown={onKeyDown}>
      <div className={styles.row}>
        <IconBadge
          Icono={ICONOS_DE_TIPO[type]}
          color={entityTypeColors[type]}
          size={36}
          icono={18}
        />
        {panel === 'rename' ? (
          <RenameField entity={entity} onClose={close} />
        ) : (
          <>
            <div className={styles.title}>
              <h2>{entity.canonical_name}</h2>
              <Badges entity={entity} />
            </div>
            <HeaderActions entity={entity} panel={panel} acciones={acciones} onPanel={setPanel} />
          </>
        )}
      </div>
      {panel !== 'rename' && (
        <>
          {entity.description && <p className={styles.description}>{entity.description}</p>}
          {aliases.length > 0 && (
            <p className={styles.aliases}>
              {traducir('alias:')} {aliases.join(', ')}
            </p>
          )}
          {isUnconfirmed(entity) && (
            <UnconfirmedNotice
              entity={entity}
              isMerging={panel === 'merge'}
              onMerge={(target) => {
                setMerging(target);
                setPanel(panel === 'merge' && !target ? null : 'merge');
              }}
            />
          )}
        </>
      )}
      {panel === 'type' && <TypePanel entity={entity} onClose={close} />}
      {panel === 'merge' && (
        <MergePanel entity={entity} target={merging} onTarget={setMerging} onClose={close} />
      )}
    </header>
  );
}

function Badges({ entity }: { entity: KnowledgeEntity }) {
  const { canWrite } = useAtlasHost();
  const isSaving = useIsUnderWay(`entity ${entity.id}`);
  return (
    <>
      {entity.es_yo && (
        <span
          className={styles.badge}
          title={
            canWrite
              ? traducir(
                  'Escribí «yo» en el Diario y queda tu nombre. Tu voz en los recaps también la asocia.',
                )
              : undefined
          }
        >
          {traducir('Sos vos · el nombre se cambia en tu perfil')}
        </span>
      )}
      <AlsoElsewhere entity={entity} className={styles.badge} conNombres />
      {isUnconfirmed(entity) && (
        <span className={styles.unconfirmed}>{traducir('No confirmada · la supuso el Atlas')}</span>
      )}
      <VoiceBadge entity={entity} />
      {isSaving && (
        <span className={styles.saving} role="status">
          <Spinner size="xs" /> {traducir('Guardando…')}
        </span>
      )}
    </>
  );
}

/** The voice by which a person is known in recordings. */
function VoiceBadge({ entity }: { entity: KnowledgeEntity }) {
  const { hasVoice, remove } = useVoiceOf(entity);
  const [isAsking, setAsking] = useState(false);
  if (!hasVoice) return null;
  return (
    <span
      className={styles.voice}
      title={traducir('Voz registrada — se reconoce en las grabaciones')}
    >
      <Mic size={12} aria-hidden="true" />
      {traducir('Voz')}
      {remove && (
        <IconButton
          label={traducir('Borrar la huella de voz')}
          size="sm"
          onClick={() => setAsking(true)}
        >
          <Trash2 size={11} />
        </IconButton>
      )}
      <ConfirmarAccionModal
        isOpen={isAsking}
        title={traducir('Borrar la huella de voz')}
        message={traducir(
          '¿Borrar la huella de voz de "{{nombre}}"? Se dejará de reconocer su voz en las grabaciones (útil si empezó a asociar mal).',
          { nombre: entity.canonical_name },
        )}
        onConfirm={async () => {
          await remove?.();
          setAsking(false);
        }}
        onCancel={() => setAsking(false)}
      />
    </span>
  );
}
