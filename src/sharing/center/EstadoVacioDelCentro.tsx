import { UsersRound } from 'lucide-react';
import { EstadoVacio } from '../../ui/kit';

interface EstadoVacioDelCentroProps {
  titulo: string;
  texto: string;
  accion?: { label: string; onClick: () => void };
}

export const EstadoVacioDelCentro = ({ titulo, texto, accion }: EstadoVacioDelCentroProps) => (
  <EstadoVacio
    icon={<UsersRound size={28} aria-hidden="true" />}
    title={titulo}
    subtitle={texto}
    action={accion ?? null}
  />
);
