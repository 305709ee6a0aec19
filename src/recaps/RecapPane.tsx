import { CircleOff } from 'lucide-react';
import { useCallback } from 'react';
import { DOCUMENTS, useRows } from '../backend/lists';
import { traducir } from '../i18n';
import { BackButton } from '../items/header';
import { PalabrasSinLugar } from '../items/PalabrasSinLugar';
import type { ItemPaneProps } from '../items/panes';
import type { Meeting } from '../records/meeting';
import { EstadoVacio } from '../ui/kit';
import { Spinner } from '../ui/Spinner';
import styles from './RecapPane.module.css';
import { useRecap } from './record';
import { RecapView, type RecapViewProps } from './view';
import { keyOfText } from './view/texts';

/** The texts of a recap in which people type. */
const TEXTS = ['notes', 'own'] as const;

interface RecapPaneProps
  extends Pick<ItemPaneProps, 'id' | 'workspaceId' | 'isActive' | 'onDelete'>,
    Pick<RecapViewProps, 'pestanaPedida' | 'onBack'> {
  /** What a list knows of it, shown until the rest is read. */
  row?: Meeting;
}

/** An open recap, in its section or in a tab of another one. */
export function RecapPane({ id, row, workspaceId, ...view }: RecapPaneProps) {
  const { rows: documents } = useRows(DOCUMENTS, workspaceId);
  const { recap, isGone, isError, refetch, patch } = useRecap(id, row);
  const retry = useCallback(() => void refetch(), [refetch]);
  if (recap) {
    return (
      <RecapView
        meeting={recap}
        onRetry={isError ? retry : undefined}
        onUpdate={patch}
        documents={documents}
        workspaceId={workspaceId}
        {...view}
      />
    );
  }
  return (
    <div className={styles.waiting}>
      {view.onBack && (
        <span className={styles.back}>
          <BackButton onClick={view.onBack} />
        </span>
      )}
      {isError ? (
        <div>
          <EstadoVacio
            icon={<CircleOff size={28} />}
            title={traducir('No pudimos abrir este recap')}
            subtitle={
              isGone
                ? traducir('Puede que ya no exista o que no lo compartan con vos.')
                : traducir('El servidor no responde. Revisá tu conexión y probá de nuevo.')
            }
            accionSecundaria={{ label: traducir('Reintentar'), onClick: retry }}
          />
          {isGone && (
            <PalabrasSinLugar textos={TEXTS.map((text) => keyOfText(id, text)).join(' ')} />
          )}
        </div>
      ) : (
        <Spinner label={traducir('Cargando el recap…')} />
      )}
    </div>
  );
}
