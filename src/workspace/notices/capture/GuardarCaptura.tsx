import { useState } from 'react';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import { type Captura, nombreDeCaptura } from './captura';
import { DialogoDeCaptura } from './DialogoDeCaptura';

/** Asks where to keep a screenshot that the desktop application hands over. */
export function GuardarCaptura() {
  const [captura, setCaptura] = useState<(Captura & { numero: number }) | null>(null);
  useWindowEvents({
    'qv-captura': (detail) => {
      if (!detail?.png) return;
      const { png } = detail;
      setCaptura((former) => ({
        png,
        nombre: nombreDeCaptura(),
        numero: (former?.numero ?? 0) + 1,
      }));
    },
  });
  if (!captura) return null;
  // Each has a dialog of its own, so that what a former one was still saving can't end in the next.
  return (
    <DialogoDeCaptura key={captura.numero} captura={captura} onCerrar={() => setCaptura(null)} />
  );
}
