import { useQuery, useQueryClient } from '@tanstack/react-query';
import { FolderInput } from 'lucide-react';
import { useState } from 'react';
import { type LooseEntry, LooseItemsPanel, looseItemKey } from '../actionItems';
import { getWorkspacePrefs, setWorkspacePrefs } from '../backend/calls/workspaces';
import { showInReading } from '../backend/lists';
import { useAuth } from '../backend/session';
import { useMayIn } from '../backend/workspace';
import { traducir } from '../i18n';
import { PasoMoverA } from '../items/move/PasoMoverA';
import type { PanelDeProyectos } from '../records/projectPanel';
import type { ScreenTask } from '../records/task';
import { IconButton } from '../ui/Button';
import { type Ancla, useCambioRapido } from '../ui/kit';
import { RowName } from '../ui/rowName';
import { enOrden } from './entries';
import styles from './Workstreams.module.css';

interface LooseItemsProps {
  workspaceId: string;
  panel: PanelDeProyectos;
  tasks: readonly ScreenTask[];
  dragged: LooseEntry | null;
  onDrag: (entry: LooseEntry | null) => void;
  onClose: () => void;
}

/** Open tasks and proposals of meetings that no project has yet. */
export function LooseItems({
  workspaceId,
  panel,
  tasks,
  dragged,
  onDrag,
  onClose,
}: LooseItemsProps) {
  const mayWrite = useMayIn(workspaceId, 'write');
  const [order, setOrder] = useLooseOrder(workspaceId);
  const [moving, setMoving] = useState<{ entry: LooseEntry; ancla: Ancla } | null>(null);
  const taskById = new Map(tasks.map((task) => [String(task.id), task]));
  const entries = enOrden(
    [
      ...(panel.huerfanas ?? []).flatMap(({ id }): LooseEntry | [] => {
        const task = taskById.get(String(id));
        if (!task) return [];
        const { title: titulo, related_entities = null } = task;
        return { tipo: 'tarea', item: { id, workspace_id: workspaceId, titulo, related_entities } };
      }),
      ...(panel.propuestas ?? []).map(
        ({ id, titulo }): LooseEntry => ({
          tipo: 'accionable',
          item: { id, workspace_id: workspaceId, titulo },
        }),
      ),
    ],
    order,
    looseItemKey,
  );
  return (
    <>
      <LooseItemsPanel
        bandeja={entries}
        arrastre={
          mayWrite ? { item: dragged, empezarItem: onDrag, terminar: () => onDrag(null) } : null
        }
        onMover={(entry, target, position) => {
          const others = entries.map(looseItemKey).filter((key) => key !== looseItemKey(entry));
          const at = others.indexOf(looseItemKey(target)) + (position === 'despues' ? 1 : 0);
          setOrder(others.toSpliced(at, 0, looseItemKey(entry)));
        }}
        onCerrar={onClose}
        renderItem={(entry) => (
          <div className={styles.loose}>
            <span className={styles.text}>{entry.item.titulo}</span>
            {mayWrite && (
              <RowName value={entry.item.titulo}>
                <IconButton
                  size="sm"
                  label={traducir('Mover a…')}
                  aria-haspopup="menu"
                  onClick={({ currentTarget }) =>
                    setMoving({ entry, ancla: currentTarget.getBoundingClientRect() })
                  }
                >
                  <FolderInput size={14} aria-hidden="true" />
                </IconButton>
              </RowName>
            )}
          </div>
        )}
      />
      {moving && (
        <PasoMoverA
          ancla={moving.ancla}
          mover={{ item: { ...moving.entry.item, tipo: moving.entry.tipo, actuales: [] } }}
          onCerrar={() => setMoving(null)}
        />
      )}
    </>
  );
}

/** As the person put them, on all of their devices. */
function useLooseOrder(workspaceId: string): [string[], (order: string[]) => void] {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const change = useCambioRapido<string[]>();
  const queryKey = ['orden-de-sueltos', workspaceId];
  const { data: order = [] } = useQuery({
    queryKey,
    queryFn: async () => {
      const stored = (await getWorkspacePrefs(workspaceId, getToken()))?.ordenDeSueltos;
      return Array.isArray(stored) ? stored.map(String) : [];
    },
  });
  const set = (to: string[]) =>
    void change('sueltos', {
      from: order,
      to,
      show: (next) => void showInReading(client, queryKey, next),
      save: (ordenDeSueltos) => setWorkspacePrefs(workspaceId, { ordenDeSueltos }, getToken()),
    });
  return [order, set];
}
