import { Check, Send } from 'lucide-react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';

interface ReenviarProps {
  hecho: boolean;
  ocupado: boolean;
  onClick: () => void;
}

export const Reenviar = ({ hecho, ocupado, onClick }: ReenviarProps) => (
  <Button
    size="sm"
    busy={ocupado}
    disabled={hecho}
    icon={hecho ? <Check size={13} /> : <Send size={13} />}
    title={traducir('Le llega de nuevo el aviso y el mail')}
    onClick={onClick}
  >
    {hecho ? traducir('Reenviado') : traducir('Reenviar')}
  </Button>
);
