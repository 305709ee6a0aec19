import { Building2, Check, ChevronDown, UserRound, UsersRound } from 'lucide-react';
import { useRef, useState } from 'react';
import { traducir } from '../../../i18n';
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
  /** The rail layout leaves room for a longer name. */
  conLugar?: boolean;
}

export function SelectorDeWorkspace(props: SelectorDeWorkspaceProps) {
  const { workspaces, currentWorkspace, onSelect, onCreate, onEdit, alignRight, conLugar } = props;
  const button = useRef<HTMLButtonElement>(null);
  const [open, setOpen] = useState(false);
  const closeAnd = (action: () => void) => () => {
    setOpen(false);
    action();
  };
  const name = currentWorkspace?.name ?? 'Workspace';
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
        data-riel={conLugar || undefined}
        onClick={() => setOpen(!open)}
      >
        <span className={styles.name}>{name}</span>
        <ChevronDown size={12} aria-hidden="true" />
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
          {workspaces.map((workspace) => (
            <button
              key={workspace.id}
              type="button"
              className={styles.row}
              aria-current={workspace.id === currentWorkspace?.id ? 'true' : undefined}
              onClick={closeAnd(() => onSelect(workspace))}
            >
              <Kind workspace={workspace} />
              {workspace.name}
              {workspace.id === currentWorkspace?.id && <Check size={13} aria-hidden="true" />}
            </button>
          ))}
          <button type="button" className={styles.row} onClick={closeAnd(onCreate)}>
            {traducir('Nuevo workspace')}
          </button>
          <button type="button" className={styles.row} onClick={closeAnd(onEdit)}>
            {traducir('Editar workspace')}
          </button>
        </Popover>
      )}
    </>
  );
}

function Kind({ workspace }: { workspace: WorkspaceRecord }) {
  const Icono = { team: UsersRound, organization: Building2, personal: UserRound }[
    workspace.workspace_type
  ];
  return <Icono size={14} aria-hidden="true" />;
}
