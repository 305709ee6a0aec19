import { CircleOff } from 'lucide-react';
import { traducir } from '../../i18n';
import type { Meeting } from '../../records/meeting';
import { EstadoVacio } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { type RecapPatch, useRecap } from '../record';
import { RecapView, type RecapViewProps } from '../view';
import styles from './RecapsScreen.module.css';

interface OpenRecapProps extends Omit<RecapViewProps, 'meeting' | 'onUpdate'> {
  id: number | string;
  /** What the list knows of it; nothing where it isn't in there. */
  row: Meeting | undefined;
  onUpdate: (id: number | string, patch: RecapPatch) => void;
}

export function OpenRecap({ id, row, onUpdate, ...view }: OpenRecapProps) {
  const { recap, isError, refetch, patch } = useRecap(id, row);
  if (recap) {
    return (
      <RecapView
        meeting={recap}
        onUpdate={(changed, fields) => {
          void patch(changed, fields);
          onUpdate(changed, fields);
        }}
        {...view}
      />
    );
  }
  return (
    <div className={styles.missing}>
      {isError ? (
        <EstadoVacio
          icon={<CircleOff size={28} />}
          title={traducir('No pudimos abrir este recap')}
          subtitle={traducir('Puede que ya no exista o que no lo compartan con vos.')}
          accionSecundaria={{ label: traducir('Reintentar'), onClick: () => void refetch() }}
        />
      ) : (
        <Spinner label={traducir('Cargando el recap…')} />
      )}
    </div>
  );
}
