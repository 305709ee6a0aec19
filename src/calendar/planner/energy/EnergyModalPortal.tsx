import { Suspense } from 'react';
import { lazyWithReload } from '../../../ui/lazyWithReload';

const TuEnergiaModal = lazyWithReload(async () => ({
  default: (await import('./TuEnergiaModal'))?.TuEnergiaModal,
}));

/** The energy dialog for any screen that offers it. */
export function EnergyModalPortal({ open, onClose }: { open: boolean; onClose: () => void }) {
  if (!open) return null;
  return (
    <Suspense fallback={null}>
      <TuEnergiaModal onClose={onClose} />
    </Suspense>
  );
}
