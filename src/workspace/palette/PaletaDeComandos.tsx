import { traducir } from '../../i18n';
import { DialogFrame } from '../../ui/DialogFrame';
import { LAYERS } from '../../ui/layers';
import type { FilaDePaleta } from './filas';

interface PaletaDeComandosProps {
  open: boolean;
  onClose: () => void;
  /** Opens or creates what was chosen; the palette closes by itself. */
  onSelect: (fila: FilaDePaleta) => void;
}

/** The workspace-wide box to search or create. */
export function PaletaDeComandos({ open, onClose }: PaletaDeComandosProps) {
  if (!open) return null;
  return (
    <DialogFrame label={traducir('Buscar o crear')} zIndex={LAYERS.palette} onClose={onClose}>
      <input data-foco="" placeholder={traducir('Buscar documentos, recaps, tareas, personas…')} />
    </DialogFrame>
  );
}
