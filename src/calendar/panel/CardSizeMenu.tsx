import { Check, Scaling } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { MenuDeOpciones } from '../../ui/kit';
import { opcionesDeTamano, type TamanoDeTarjeta, type TarjetaDeCalendario } from '../cardSizes';

interface CardSizeMenuProps {
  tarjeta: TarjetaDeCalendario;
  valor: TamanoDeTarjeta;
  onCambiar: (tamano: TamanoDeTarjeta) => void;
}

/** Makes a card smaller or larger. */
export function CardSizeMenu({ tarjeta, valor, onCambiar }: CardSizeMenuProps) {
  const [ancla, setAncla] = useState<DOMRect | null>(null);
  const opciones = opcionesDeTamano(tarjeta);
  const t = opciones.find(({ key }) => key === valor)?.label ?? '';
  return (
    <>
      <IconButton
        size="sm"
        label={traducir('Cambiar el tamaño de la tarjeta')}
        title={traducir('Tamaño de la tarjeta: {{t}}', { t })}
        aria-haspopup="menu"
        onClick={({ currentTarget }) => setAncla(currentTarget.getBoundingClientRect())}
      >
        <Scaling size={13} />
      </IconButton>
      {ancla && (
        <MenuDeOpciones
          forma="lista"
          ancla={ancla}
          etiqueta={traducir('Tamaño de la tarjeta')}
          acciones={opciones.map(({ key, label }) => ({
            key,
            label,
            activo: key === valor,
            onClick: () => onCambiar(key),
            ...(key === valor ? { Icono: Check } : {}),
          }))}
          onCerrar={() => setAncla(null)}
        />
      )}
    </>
  );
}
