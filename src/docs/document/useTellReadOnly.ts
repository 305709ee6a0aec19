import { useEffect, useEffectEvent, useRef } from 'react';
import { traducir } from '../../i18n';
import { avisar } from '../../ui/kit';

/** Whoever may write no more hears of it: the keys just do nothing from then on. */
export function useTellReadOnly(name: string, canEdit: boolean): void {
  const could = useRef(canEdit);
  const tell = useEffectEvent(() =>
    avisar(traducir('Ahora podés leer «{{nombre}}», pero no cambiarlo.', { nombre: name }), {
      tipo: 'info',
    }),
  );
  useEffect(() => {
    if (could.current && !canEdit) tell();
    could.current = canEdit;
  }, [canEdit]);
}
