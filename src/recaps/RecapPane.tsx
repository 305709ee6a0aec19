import { DOCUMENTS, useRows } from '../backend/lists';
import { traducir } from '../i18n';
import type { ItemPaneProps } from '../items/panes';
import { Button } from '../ui/Button';
import { Spinner } from '../ui/Spinner';
import styles from './RecapPane.module.css';
import { useRecap } from './record';
import { RecapView } from './view';

/** A recap in a tab of another section. */
export function RecapPane({ id, workspaceId, isActive, onDelete }: ItemPaneProps) {
  const { rows: documents } = useRows(DOCUMENTS, workspaceId);
  const { recap, isError, refetch, patch } = useRecap(id);
  if (recap) {
    return (
      <RecapView
        meeting={recap}
        onUpdate={patch}
        {...{ documents, workspaceId, isActive, onDelete }}
      />
    );
  }
  return (
    <div className={styles.waiting}>
      {isError ? (
        <>
          <p role="alert">{traducir('No se pudo abrir este recap.')}</p>
          <Button size="sm" onClick={() => void refetch()}>
            {traducir('Reintentar')}
          </Button>
        </>
      ) : (
        <Spinner label={traducir('Cargando el recap…')} />
      )}
    </div>
  );
}
