import { traducir } from '../i18n';
import { DialogoDeConfirmacion } from './kit/dialogs/DialogoDeConfirmacion';

interface DiscardQuestionProps {
  isOpen: boolean;
  zIndex?: number | undefined;
  onCancel: () => void;
  onConfirm: () => void;
}

/** Asked before something that was written is lost. */
export const DiscardQuestion = (question: DiscardQuestionProps) => (
  <DialogoDeConfirmacion
    {...question}
    tone="danger"
    title={traducir('¿Descartar lo que escribiste?')}
    confirmLabel={traducir('Descartarlo')}
    cancelLabel={traducir('Seguir escribiendo')}
  />
);
