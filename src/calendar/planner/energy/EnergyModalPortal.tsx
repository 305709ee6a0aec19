import { lazyDialog } from '../../../ui/lazyWithReload';

const TuEnergiaModal = lazyDialog('TuEnergiaModal', () => import('./TuEnergiaModal'));

/** The energy dialog for any screen that offers it. */
export function EnergyModalPortal({ open, onClose }: { open: boolean; onClose: () => void }) {
  return open && <TuEnergiaModal onClose={onClose} />;
}
