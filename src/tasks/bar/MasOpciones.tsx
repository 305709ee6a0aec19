import { Ellipsis, type LucideIcon } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { MenuDeOpciones } from '../../ui/kit';
import { CHIPS_DE_ESTADO } from '../model/vocabulary';
import { useTaskViewState } from '../screen/contexts';
import { useExtras } from './quickSwitches';

/** Something that opens over the tasks. */
export interface Ventana {
  label: string;
  Icono: LucideIcon;
  onClick: () => void;
}

/** What a narrow bar has no room for: the quick filters, and some of what opens over the tasks. */
export function MasOpciones({ ventanas }: { ventanas: readonly (Ventana | null)[] }) {
  const { filtros, filtrar } = useTaskViewState();
  const [ancla, setAncla] = useState<DOMRect | null>(null);
  const extras = useExtras();
  return (
    <>
      <IconButton
        size="sm"
        label={traducir('Más opciones')}
        aria-haspopup="menu"
        aria-expanded={ancla !== null}
        onClick={({ currentTarget }) => setAncla(currentTarget.getBoundingClientRect())}
      >
        <Ellipsis size={14} />
      </IconButton>
      <MenuDeOpciones
        forma="lista"
        ancla={ancla}
        etiqueta={traducir('Más opciones')}
        acciones={[
          ...CHIPS_DE_ESTADO.map(({ key, label, Icono }) =>
            key === 'wip' || key === 'urgente'
              ? {
                  key,
                  label,
                  Icono,
                  grupo: 'acotar',
                  activo: filtros[key],
                  onClick: () => filtrar({ [key]: !filtros[key] }),
                }
              : null,
          ),
          ...extras.map(({ key, label, title, Icono, isOn, alternar }) => ({
            key,
            label,
            title,
            Icono,
            grupo: 'sumar',
            activo: isOn,
            onClick: alternar,
          })),
          ...ventanas.map((ventana) => ventana && { ...ventana, grupo: 'ventanas' }),
        ]}
        onCerrar={() => setAncla(null)}
      />
    </>
  );
}
