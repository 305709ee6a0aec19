import { Mic } from 'lucide-react';
import { traducir } from '../../i18n';
import { CreateMenuButton } from '../../ui/CreateMenuButton';

const RED = '#DC2626';

export const BotonDeGrabar = (props: { disabled: boolean; onClick: () => void }) => (
  <CreateMenuButton
    label={traducir('Grabar')}
    title={traducir('Nueva grabación')}
    icon={Mic}
    accent={RED}
    {...props}
  />
);
