import { FileX2 } from 'lucide-react';
import { traducir } from '../../i18n';
import { PaneNotice } from '../panes/PaneNotice';

/** It may be gone, not for this person, or only out of reach for a moment. */
export const DocumentUnreadable = ({ onRetry }: { onRetry: () => void }) => (
  <PaneNotice
    icon={<FileX2 size={30} strokeWidth={1.5} aria-hidden="true" />}
    title={traducir('No pudimos abrir este documento')}
    subtitle={traducir('Puede que lo hayan eliminado o que ya no lo compartan con vos.')}
    accionSecundaria={{ label: traducir('Reintentar'), onClick: onRetry }}
  />
);
