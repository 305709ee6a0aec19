import { Suspense, useEffect, useState } from 'react';
import type { Flags } from '../../backend/flags';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { traducir } from '../../i18n';
import { ErrorBoundary } from '../../ui/ErrorBoundary';
import { Spinner } from '../../ui/Spinner';
import { ShownContext } from '../../ui/shown';
import { SECCIONES_DE_PANTALLA } from '../sections';
import type { Seccion, SubDeStatus } from '../types';
import styles from './Secciones.module.css';
import type { Pantalla } from './usePantalla';

export function Secciones({ pantalla }: { pantalla: Pantalla }) {
  const { lugar, flags, llega } = pantalla;
  const vista = vistaDeStatus(lugar.pulseSubtab, flags);
  const vistas = useVistas(lugar.seccion);
  return SECCIONES_DE_PANTALLA.map(({ id, sub, conservada, rotulo, tour, dibujar }) => {
    const isShown = id === lugar.seccion && (!sub || sub === vista);
    if (!isShown && !(conservada && vistas.has(id))) return null;
    return (
      <div key={`${id} ${sub}`} className={styles.section} hidden={!isShown} data-tour={tour}>
        <ErrorBoundary label={rotulo()}>
          <Suspense fallback={<Cargando />}>
            <ShownContext value={isShown}>{dibujar(pantalla)}</ShownContext>
            <Presente seccion={id} llega={llega} />
          </Suspense>
        </ErrorBoundary>
      </div>
    );
  });
}

/**
 * The sections shown so far: what nobody has looked at needn't be loaded. Recaps also opens, unseen, the
 * recap that was just recorded, whose summary begins there.
 */
function useVistas(seccion: Seccion): ReadonlySet<Seccion> {
  const [vistas, setVistas] = useState(() => new Set([seccion]));
  useWindowEvents({
    'qv:select-meeting': () => setVistas((seen) => new Set(seen).add('transcriber')),
  });
  if (vistas.has(seccion)) return vistas;
  const next = new Set(vistas).add(seccion);
  setVistas(next);
  return next;
}

const Cargando = () => (
  <div className={styles.loading}>
    <Spinner label={traducir('Cargando…')} />
  </div>
);

/** Drawn with the section, and so mounted only once that one is loaded and listens. */
function Presente({ seccion, llega }: { seccion: Seccion; llega: Pantalla['llega'] }) {
  useEffect(() => llega(seccion), [seccion, llega]);
  return null;
}

/** The wanted view of "status", or the other one where that is switched off. */
export function vistaDeStatus(
  wanted: SubDeStatus,
  { showPulseAtlas, showPulseMomentum }: Pick<Flags, 'showPulseAtlas' | 'showPulseMomentum'>,
): SubDeStatus | null {
  const on = { momentum: showPulseMomentum !== false, atlas: showPulseAtlas !== false };
  if (on[wanted]) return wanted;
  if (on.momentum) return 'momentum';
  return on.atlas ? 'atlas' : null;
}
