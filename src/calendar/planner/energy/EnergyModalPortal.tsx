import { Suspense } from 'react';
import { lazyExport } from '../../../ui/lazyWithReload';

const TuEnergiaModal = lazyExport('TuEnergiaModal', () => import('./TuEnergiaModal'));

/** The energy dialog for any screen that offers it. */
export function EnergyModalPortal({ open, onClose }: { open: boolean; onClose: () => void }) {
  if (!open) return null;
  return (
    <Suspense fallback={null}>
      <TuEnergiaModal onClose={onClose} />
    </Suspense>
  );
}
