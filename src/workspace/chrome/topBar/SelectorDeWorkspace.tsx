import {
  Building2,
  Check,
  ChevronDown,
  Plus,
  Settings2,
  UserRound,
  UsersRound,
} from 'lucide-react';
import { type CSSProperties, useRef, useState } from 'react';
import { traducir } from '../../../i18n';
import { esAdministrador, esDuenio, ROLES_DE_WORKSPACE } from '../../../records/roles';
import type { WorkspaceRecord } from '../../../records/workspace';
import { LAYERS } from '../../../ui/layers';
import { Popover } from '../Popover';
import styles from './SelectorDeWorkspace.module.css';

interface SelectorDeWorkspaceProps {
  workspaces: readonly WorkspaceRecord[];
  currentWorkspace: WorkspaceRecord | null;
  onSelect: (workspace: WorkspaceRecord) => void;
  onCreate: () => void;
  onEdit: () => void;
  alignRight?: boolean;
  /** The rail layout leaves room for the name, however narrow the window. */
  conLugar?: boolean;
}

export function SelectorDeWorkspace({
  workspaces,
  currentWorkspace,
  onSelect,
  onCreate,
  onEdit,
  alignRight = false,
  conLugar = false,
}: SelectorDeWorkspaceProps) {
  const button = useRef<HTMLButtonElement>(null);
  const [open, setOpen] = useState(false);
  const name = currentWorkspace?.name ?? 'Workspace';
  const closeAnd = (action: () => void) => () => {
    setOpen(false);
    action();
  };
  return (
    <>
      <button
        ref={button}
        type="button"
        title={name}
        aria-label={name}
        aria-haspopup="dialog"
        aria-expanded={open}
        className={styles.button}
        data-lugar={conLugar || undefined}
        onClick={() => setOpen(!open)}
      >
        <IconoDeTipo workspace={currentWorkspace} />
        <span className={styles.name}>{name}</span>
        <ChevronDown size={12} aria-hidden="true" className={styles.chevron} />
      </button>
      {open && (
        <Popover
          trigger={button}
          label={traducir('Mis Workspaces')}
          width={320}
          zIndex={LAYERS.workspaceList}
          alinear={alignRight ? 'derecha' : 'izquierda'}
          onClose={() => setOpen(false)}
        >
          {workspaces.length > 0 && (
            <section className={styles.list}>
              <h2 className={styles.heading}>{traducir('Mis Workspaces')}</h2>
              {workspaces.map((workspace) => (
                <FilaDeWorkspace
                  key={workspace.id}
                  workspace={workspace}
                  isCurrent={workspace.id === currentWorkspace?.id}
                  onSelect={closeAnd(() => onSelect(workspace))}
                />
              ))}
            </section>
          )}
          <div className={styles.actions}>
            <button type="button" className={styles.create} onClick={closeAnd(onCreate)}>
              <Plus size={14} aria-hidden="true" />
              {traducir('Nuevo workspace')}
            </button>
            {esAdministrador(currentWorkspace?.role) && (
              <button type="button" className={styles.row} onClick={closeAnd(onEdit)}>
                <Settings2 size={14} aria-hidden="true" />
                {traducir('Editar workspace')}
              </button>
            )}
          </div>
        </Popover>
      )}
    </>
  );
}

interface FilaDeWorkspaceProps {
  workspace: WorkspaceRecord;
  isCurrent: boolean;
  onSelect: () => void;
}

function FilaDeWorkspace({ workspace, isCurrent, onSelect }: FilaDeWorkspaceProps) {
  return (
    <button
      ref={isCurrent ? mostrar : undefined}
      type="button"
      aria-current={isCurrent || undefined}
      className={styles.row}
      onClick={onSelect}
    >
      <IconoDeTipo workspace={workspace} />
      <span className={styles.rowName}>{workspace.name}</span>
      {!esDuenio(workspace.role) && <Rol role={workspace.role} />}
      {isCurrent && <Check size={14} aria-hidden="true" className={styles.check} />}
    </button>
  );
}

const mostrar = (row: HTMLElement | null) => row?.scrollIntoView({ block: 'center' });

/** A role that this version doesn't know shows as the server names it. */
function Rol({ role }: { role: string }) {
  const known: Record<string, { label: string; color: string }> = ROLES_DE_WORKSPACE;
  const { label, color } = known[role] ?? { label: role, color: '#94a3b8' };
  return (
    <span className={styles.role} style={{ '--role': color } as CSSProperties}>
      {label}
    </span>
  );
}

function IconoDeTipo({ workspace }: { workspace: WorkspaceRecord | null }) {
  const kind = workspace?.workspace_type;
  const Icono = kind === 'team' ? UsersRound : kind === 'organization' ? Building2 : UserRound;
  return <Icono size={14} aria-hidden="true" className={styles.kind} />;
}
