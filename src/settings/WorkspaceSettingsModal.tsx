import { AudioLines, Calendar, Mail, Plug, Settings2 } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { type Flags, useFlags } from '../backend/flags';
import { traducir } from '../i18n';
import { esDuenio, puede } from '../records/roles';
import type { WorkspaceRecord, WorkspaceRole } from '../records/workspace';
import { Button } from '../ui/Button';
import { ModalConSecciones, type SeccionDeModal } from '../ui/kit';
import { CalendarSyncTab } from './calendars/CalendarSyncTab';
import { useCalendarAccounts } from './calendars/useCalendarAccounts';
import { DigestTab } from './digest/DigestTab';
import { GeneralTab } from './GeneralTab';
import { IntegrationsTab } from './integrations/IntegrationsTab';
import styles from './Settings.module.css';
import { RecapsDocsTab } from './templates/RecapsDocsTab';
import { useWorkspaceDraft } from './useWorkspaceDraft';

type Section = 'general' | 'recaps' | 'momentum' | 'calendar-sync' | 'integrations';

const sectionsFor = (flags: Flags, role: WorkspaceRole): SeccionDeModal<Section>[] => [
  { id: 'general', label: traducir('General'), icon: Settings2 },
  ...(flags.showMemory && flags.showMemoryRecaps && puede(role, 'write')
    ? [{ id: 'recaps', label: 'Recaps & Docs', icon: AudioLines } as const]
    : []),
  { id: 'calendar-sync', label: 'Calendar', icon: Calendar },
  ...(flags.showPulseMomentum && puede(role, 'administer')
    ? [{ id: 'momentum', label: 'Digest', icon: Mail } as const]
    : []),
  ...(puede(role, 'write')
    ? [{ id: 'integrations', label: traducir('Integraciones'), icon: Plug } as const]
    : []),
];

interface WorkspaceSettingsModalProps {
  workspace: WorkspaceRecord;
  /** What it opens at; a section that isn't there counts as the first. */
  initialTab?: string | undefined;
  initialView?: string | null | undefined;
  onSuccess: () => void;
  onClose: () => void;
  onRequestDelete: (workspace: WorkspaceRecord) => void;
}

/** What belongs to one workspace rather than to a person. */
export function WorkspaceSettingsModal({
  workspace,
  initialTab,
  initialView,
  onSuccess,
  onRequestDelete,
  ...props
}: WorkspaceSettingsModalProps) {
  const sections = sectionsFor(useFlags(), workspace.role);
  const [wanted, setWanted] = useState(initialTab);
  const [view, setView] = useState(initialView);
  const active = sections.find(({ id }) => id === wanted)?.id ?? 'general';
  const cal = useCalendarAccounts({ workspace, editTab: active });
  const draft = useWorkspaceDraft(workspace, onSuccess);
  const onClose = () => {
    draft.forgetInstructions();
    props.onClose();
  };
  const [isRefused, setRefused] = useState(false);
  const { ocupado, error } = draft;
  /** Pages are being brought along. */
  const [isBlocked, setBlocked] = useState(false);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (draft.name.trim()) return draft.save();
    setRefused(true);
    setWanted('general');
  };
  const isGeneral = active === 'general';
  const isReadOnly = !puede(workspace.role, 'administer');
  return (
    <ModalConSecciones
      open
      onClose={onClose}
      closeDisabled={ocupado || isBlocked}
      cargando={ocupado}
      sinGuardar={draft.isWritten}
      icon={Settings2}
      title={traducir('Editar Workspace')}
      subtitle={workspace.name}
      items={sections}
      active={active}
      onSelect={(section) => {
        setWanted(section);
        // Whoever comes back to the tools chooses one.
        setView(null);
      }}
      width={940}
      height="min(700px, 90 * var(--vh))"
    >
      {active === 'integrations' && (
        <IntegrationsTab workspace={workspace} initialView={view} onBlockChange={setBlocked} />
      )}
      {active === 'calendar-sync' && <CalendarSyncTab cal={cal} />}
      {active === 'momentum' && <DigestTab workspace={workspace} draft={draft} onClose={onClose} />}
      {(isGeneral || active === 'recaps') && (
        <form className={styles.form} onSubmit={submit}>
          {error && (
            <p role="alert" className={styles.error}>
              {error}
            </p>
          )}
          {isGeneral ? (
            <GeneralTab
              workspace={workspace}
              draft={draft}
              isRefused={isRefused}
              isReadOnly={isReadOnly}
            />
          ) : (
            <RecapsDocsTab settings={draft.settings} onChange={draft.change} />
          )}
          <footer className={styles.footer}>
            {isGeneral && esDuenio(workspace.role) && (
              <Button
                variant="danger"
                disabled={ocupado}
                onClick={() => onRequestDelete(workspace)}
              >
                {traducir('Eliminar')}
              </Button>
            )}
            <Button disabled={ocupado} onClick={onClose}>
              {isGeneral && !isReadOnly ? traducir('Cancelar') : traducir('Cerrar')}
            </Button>
            {((isGeneral && !isReadOnly) || draft.isChanged) && (
              <Button type="submit" variant="primary" busy={ocupado}>
                {traducir('Guardar')}
              </Button>
            )}
          </footer>
        </form>
      )}
    </ModalConSecciones>
  );
}
