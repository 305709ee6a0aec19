import { Combine, Trash2, X } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import type { Meeting } from '../../records/meeting';
import { Button, IconButton } from '../../ui/Button';
import { classes } from '../../ui/classes';
import type { RecapListActions } from './actions';
import { mergeEligibility } from './merging';
import styles from './RecapList.module.css';

interface ListHeaderProps extends ChosenProps {
  title: string;
  /** How many there are, in words. */
  count: string;
  action: ReactNode;
}

/** What the list shows, or what can be done with the recaps that are chosen in it. */
export const ListHeader = ({ title, count, action, ...chosen }: ListHeaderProps) => (
  <header className={styles.header}>
    <h2>{title}</h2>
    {chosen.marked.size > 0 ? (
      <Chosen {...chosen} />
    ) : (
      <>
        <span className={classes(styles.total, styles.summary)}>{count}</span>
        {action}
      </>
    )}
  </header>
);

interface ChosenProps {
  recaps: readonly Meeting[];
  marked: ReadonlySet<number>;
  recordingId: RowId | null;
  on: RecapListActions;
}

function Chosen({ recaps, marked, recordingId, on }: ChosenProps) {
  const merging = useMemo(
    () => mergeEligibility(recaps, marked, recordingId),
    [recaps, marked, recordingId],
  );
  return (
    <>
      <span className={styles.total} role="status">
        {marked.size === 1
          ? traducir('1 seleccionado')
          : traducir('{{n}} seleccionados', { n: marked.size })}
      </span>
      <IconButton size="sm" label={traducir('Cancelar selección')} onClick={on.limpiarMarcados}>
        <X size={14} />
      </IconButton>
      {on.fundir && (
        <Button
          size="sm"
          icon={<Combine size={13} />}
          title={merging.reason}
          aria-disabled={!merging.ok}
          onClick={() => merging.ok && on.fundir?.(merging.ids)}
        >
          {traducir('Mergear')}
        </Button>
      )}
      {on.eliminarMarcados && (
        <Button
          size="sm"
          variant="danger"
          icon={<Trash2 size={13} />}
          onClick={on.eliminarMarcados}
        >
          {traducir('Eliminar')}
        </Button>
      )}
    </>
  );
}
