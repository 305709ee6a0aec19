import { type ReactNode, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { traducir } from '../../i18n';
import { DialogoDeConfirmacion } from '../../ui/kit';
import { type Cierre, CierreContext } from '../day/extensions';
import { useDailyScreen } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { RevisionDeCierre } from './RevisionDeCierre';
import type { Revision } from './revision';
import { useCloseDayFlow } from './useCloseDayFlow';

type Abierto = { que: 'cerrar' | 'reabrir'; day: DayNote };

/** Lets the days inside be closed, and opened again. */
export function CierreDeDias({ children }: { children: ReactNode }) {
  const { store } = useDailyScreen();
  const [open, setOpen] = useState<Abierto | null>(null);
  const cierre = useMemo((): Cierre => {
    const show = (que: Abierto['que']) => (date: string) => {
      const day = store.day(date);
      if (day) setOpen({ que, day });
    };
    return { cerrarDia: show('cerrar'), reabrirDia: show('reabrir') };
  }, [store]);
  // What was left while the server was away ends later, maybe behind the dialog of another day.
  const close = () => setOpen((now) => (now === open ? null : now));
  return (
    <CierreContext value={cierre}>
      {children}
      {open?.que === 'cerrar' && <Cerrar day={open.day} onListo={close} />}
      {open?.que === 'reabrir' && <Reabrir day={open.day} onListo={close} />}
    </CierreContext>
  );
}

interface PasoProps {
  day: DayNote;
  onListo: () => void;
}

function Cerrar({ day, onListo }: PasoProps) {
  const { workspaceId } = useDailyScreen();
  const { revisar, cerrar } = useCloseDayFlow();
  const [revision, setRevision] = useState<Revision | null>(null);
  const read = useEffectEvent(async (isOpen: () => boolean) => {
    const found = await revisar(day);
    if (!isOpen()) return;
    if (found) setRevision(found);
    else onListo();
  });
  // Once: what others change meanwhile must not undo the review.
  useEffect(() => {
    let isOpen = true;
    void read(() => isOpen);
    return () => {
      isOpen = false;
    };
  }, []);
  return (
    <RevisionDeCierre
      workspaceId={workspaceId}
      revision={revision}
      date={day.date}
      onCerrar={onListo}
      onConfirmar={async (reviewed) => {
        if (await cerrar(day, reviewed)) onListo();
      }}
    />
  );
}

function Reabrir({ day, onListo }: PasoProps) {
  const { reabrir } = useCloseDayFlow();
  return (
    <DialogoDeConfirmacion
      isOpen
      tone="danger"
      title={traducir('Reabrir día')}
      message={traducir(
        'Esto eliminará permanentemente todas las tareas, definiciones y worklog creados al cerrar este día, salvo las tareas en las que alguien ya trabajó. ¿Continuás?',
      )}
      confirmLabel={traducir('Sí, reabrir')}
      onCancel={onListo}
      onConfirm={async () => {
        await reabrir(day);
        onListo();
      }}
    />
  );
}
