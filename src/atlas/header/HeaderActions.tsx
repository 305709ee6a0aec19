import { BookOpenText, Merge, PenLine, Shapes, Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { InsigniaDeOrigen } from '../../entities/InsigniaDeOrigen';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { IconButton } from '../../ui/Button';
import { BotonIconoGiratorio } from '../../ui/kit';
import { useAtlasActions, useAtlasHost } from '../contexts';
import { useMayChange } from '../operations/mayChange';
import { useEntityWiki } from '../wiki/useEntityWiki';
import styles from './EntityHeader.module.css';
import { PersonUserLink } from './PersonUserLink';

export type HeaderPanel = 'rename' | 'type' | 'merge' | null;

interface HeaderActionsProps {
  entity: KnowledgeEntity;
  panel: HeaderPanel;
  onPanel: (panel: HeaderPanel) => void;
  acciones?: ReactNode;
}

/** What can be done to the whole entity. What a tool outside keeps is only looked at. */
export function HeaderActions({ entity, panel, onPanel, acciones }: HeaderActionsProps) {
  const { show } = useAtlasActions();
  const mayChange = useMayChange(entity);
  const { external_source: source } = entity;
  const toggle = (wanted: HeaderPanel) => () => onPanel(panel === wanted ? null : wanted);
  if (source) {
    return (
      <span
        className={styles.badge}
        title={
          source === 'clickup'
            ? traducir(
                'Etiqueta sincronizada con ClickUp — solo lectura. Desconectá la integración para editarla.',
              )
            : traducir(
                'Sincronizada con Jira — solo lectura: se cambia en Jira. Apagá el proyecto o desconectá Jira para editarla.',
              )
        }
      >
        <InsigniaDeOrigen origen={source} />
        {source === 'clickup'
          ? traducir('Solo lectura (ClickUp)')
          : traducir('Solo lectura (Jira)')}
      </span>
    );
  }
  return (
    <div className={styles.actions}>
      {mayChange && tipoDeEntidad(entity) === 'person' && <PersonUserLink entity={entity} />}
      <WikiButton entity={entity} />
      {acciones}
      {mayChange && (
        <>
          <IconButton
            label={traducir('Cambiar el tipo')}
            size="sm"
            aria-pressed={panel === 'type'}
            onClick={toggle('type')}
          >
            <Shapes size={15} />
          </IconButton>
          <IconButton
            label={traducir('Renombrar etiqueta (propaga a todos los daily notes)')}
            size="sm"
            onClick={toggle('rename')}
          >
            <PenLine size={15} />
          </IconButton>
          <IconButton
            label={traducir('Mergear con otra etiqueta')}
            size="sm"
            aria-pressed={panel === 'merge'}
            onClick={toggle('merge')}
          >
            <Merge size={15} />
          </IconButton>
          <IconButton
            label={traducir('Eliminar etiqueta')}
            size="sm"
            onClick={() => show({ what: 'delete', entity })}
          >
            <Trash2 size={15} />
          </IconButton>
        </>
      )}
    </div>
  );
}

function WikiButton({ entity }: { entity: KnowledgeEntity }) {
  const { canWrite } = useAtlasHost();
  const { wiki, isRead, wikiLoading, setWikiOpen, handleGenerateWiki } = useEntityWiki(entity);
  const isWritten = Boolean(wiki?.page?.body_md);
  if (!isWritten && !canWrite) return null;
  return (
    <BotonIconoGiratorio
      Icono={BookOpenText}
      titulo={
        isWritten
          ? traducir('Ver la wiki de esta entidad')
          : traducir('Generar la wiki de esta entidad')
      }
      girando={wikiLoading}
      onClick={() => {
        setWikiOpen(true);
        if (isRead && !isWritten && !wikiLoading) void handleGenerateWiki();
      }}
    />
  );
}
