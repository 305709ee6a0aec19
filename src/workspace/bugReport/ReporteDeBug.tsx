import { traducir } from '../../i18n';
import { MarcoDeModal } from '../../ui/kit';
import type { ThemePalette } from '../../ui/theme';

interface ReporteDeBugProps {
  open: boolean;
  onClose: () => void;
  theme?: ThemePalette;
}

/** Where a person reports a problem, proposes an idea or asks something. */
export function ReporteDeBug({ open, onClose }: ReporteDeBugProps) {
  return (
    <MarcoDeModal abierto={open} onCerrar={onClose} titulo={traducir('Reportar un bug')}>
      {null}
    </MarcoDeModal>
  );
}
