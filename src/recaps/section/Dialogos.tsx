import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { Meeting } from '../../records/meeting';
import { ConfirmarAccionModal, DialogoDeConfirmacion, TrashDialog } from '../../ui/kit';

export type Dialogo = { que: 'eliminar' | 'fundir'; ids: number[] } | { que: 'papelera' };

interface DialogosProps {
  dialogo: Dialogo | null;
  workspaceId: string;
  recaps: readonly Meeting[];
  onCerrar: () => void;
  /** What these two throw is shown in their dialog, which then stays. */
  onEliminar: (ids: number[]) => Promise<void>;
  onFundir: (ids: number[]) => Promise<void>;
}

/** What the section asks before it does it, and its trash. */
export function Dialogos(props: DialogosProps) {
  const mayWrite = useMayIn(props.workspaceId, 'write');
  const { dialogo, workspaceId, recaps, onCerrar } = props;
  const nameOf = (id: number) =>
    recaps.find((recap) => recap.id === id)?.name || traducir('Sin título');
  const closing = (run: (ids: number[]) => Promise<void>, ids: number[]) => async () => {
    await run(ids);
    onCerrar();
  };

  if (!dialogo) return null;
  if (dialogo.que === 'papelera') {
    return <TrashDialog isOpen mayWrite={mayWrite} workspaceId={workspaceId} onClose={onCerrar} />;
  }
  const { ids } = dialogo;
  const [first = 0] = ids;
  const isOne = ids.length === 1;
  if (dialogo.que === 'eliminar') {
    return (
      <ConfirmarAccionModal
        isOpen
        title={isOne ? traducir('Eliminar recap') : traducir('Eliminar recaps')}
        message={traducir('Se moverá a la papelera. Podés restaurarlo después.')}
        itemName={isOne ? nameOf(first) : traducir('{{n}} recaps', { n: ids.length })}
        onConfirm={closing(props.onEliminar, ids)}
        onCancel={onCerrar}
      />
    );
  }
  return (
    <DialogoDeConfirmacion
      isOpen
      tone="info"
      title={traducir('Fundir {{n}} recaps', { n: ids.length })}
      message={traducir(
        'Se van a unir en uno solo, en orden cronológico: transcripción, comprensión de pantalla y notas quedan en una línea de tiempo continua, y el resumen y el título se recalculan. Los originales van a la papelera.',
      )}
      items={ids.map(nameOf)}
      confirmLabel={traducir('Mergear')}
      onConfirm={closing(props.onFundir, ids)}
      onCancel={onCerrar}
    />
  );
}
