import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { DIMENSION_DE_VISTA, type Subnivel } from '../../records/board';
import { Button } from '../../ui/Button';
import { MenuDeOpciones } from '../../ui/kit';
import { opcionesSubnivel, SUBNIVEL_META } from '../model/vocabulary';
import { useTaskViewState } from '../screen/contexts';

/** For the toolbar: by what the rows are split, and the choice of a single one. */
export function ControlesDeTimeline() {
  const { vista, subgrupo, elegirSubgrupo, ponerRanura } = useTaskViewState();
  const [ancla, setAncla] = useState<DOMRect | null>(null);
  const { label, Icono } = SUBNIVEL_META[subgrupo];
  const nivel = DIMENSION_DE_VISTA[vista];
  const inside = nivel
    ? `${traducir('Adentro de cada')} ${SUBNIVEL_META[nivel].label.toLowerCase()}`
    : traducir('Adentro de cada fila');
  const choice = (key: Subnivel, grupo: string) => ({
    key,
    grupo,
    label: SUBNIVEL_META[key].label,
    Icono: SUBNIVEL_META[key].Icono,
    activo: key === subgrupo,
    onClick: () => elegirSubgrupo(key),
  });
  return (
    <>
      <Button
        size="sm"
        variant="quiet"
        aria-haspopup="menu"
        aria-expanded={ancla !== null}
        title={traducir('Cómo se parte cada fila por dentro')}
        icon={<Icono size={13} />}
        onClick={({ currentTarget }) => setAncla(currentTarget.getBoundingClientRect())}
      >
        {label}
        <ChevronDown size={12} aria-hidden="true" />
      </Button>
      <MenuDeOpciones
        forma="lista"
        ancla={ancla}
        etiqueta={inside}
        aviso={{ texto: inside }}
        acciones={[
          ...opcionesSubnivel(vista).map((key) => choice(key, 'nivel')),
          choice('ninguno', 'nada'),
        ]}
        onCerrar={() => setAncla(null)}
      />
      <div ref={ponerRanura} />
    </>
  );
}
