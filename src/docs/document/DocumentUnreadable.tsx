import { FileX2 } from 'lucide-react';
import { saysGone } from '../../backend/caller';
import { traducir } from '../../i18n';
import { PalabrasSinLugar } from '../../items/PalabrasSinLugar';
import { PaneNotice } from '../panes/PaneNotice';
import { keyOfText } from './useSavedText';

interface DocumentUnreadableProps {
  id: number;
  error: Error;
  onRetry: () => void;
}

/** It may be gone, not for this person, or only out of reach for a moment. */
export const DocumentUnreadable = ({ id, error, onRetry }: DocumentUnreadableProps) => (
  <PaneNotice
    icon={<FileX2 size={30} strokeWidth={1.5} aria-hidden="true" />}
    title={traducir('No pudimos abrir este documento')}
    subtitle={
      saysGone(error)
        ? traducir('Puede que lo hayan eliminado o que ya no lo compartan con vos.')
        : traducir('El servidor no responde. Revisá tu conexión y probá de nuevo.')
    }
    accionSecundaria={{ label: traducir('Reintentar'), onClick: onRetry }}
  >
    {saysGone(error) && <PalabrasSinLugar textos={keyOfText(id)} />}
  </PaneNotice>
);
