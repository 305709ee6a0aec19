import { ChevronDown } from 'lucide-react';
import { useRef, useState } from 'react';
import type { KnowledgeEntity } from '../../records/entity';
import { useLabelInRow } from '../../ui/rowName';
import { useTheme } from '../../ui/theme';
import { ESTILO_DE_PILDORA, ESTILO_DE_TEXTO_DE_PILDORA, entityPillStyle } from '../pillStyle';
import { ICONOS_DE_TIPO } from '../types';
import { ElegirEntidad, type ElegirEntidadProps } from './ElegirEntidad';

interface ChipSelectorDeEntidadProps
  extends Pick<ElegirEntidadProps, 'workspaceId' | 'opciones' | 'contexto' | 'tipo'> {
  ent?: { id: number | string; nombre: string } | null;
  /** Stands in the chip while nobody is chosen. */
  vacio: string;
  /** What a press does, without and with somebody chosen. */
  poner: string;
  cambiar: string;
  soloIcono?: boolean;
  disabled?: boolean;
  onElegir: (entidad: KnowledgeEntity | null) => void;
}

/** Shows the one entity of a kind that an item has, and changes it. */
export function ChipSelectorDeEntidad({
  tipo = 'person',
  ent = null,
  vacio,
  poner,
  cambiar,
  soloIcono = false,
  disabled = false,
  onElegir,
  ...picker
}: ChipSelectorDeEntidadProps) {
  const { isDark, theme } = useTheme();
  const [ancla, setAncla] = useState<DOMRect | null>(null);
  const boton = useRef<HTMLButtonElement>(null);
  const Icono = ICONOS_DE_TIPO[tipo];
  const label = useLabelInRow(ent && cambiar ? `${cambiar} (${ent.nombre})` : poner);
  const title = ent ? [ent.nombre, cambiar].filter(Boolean).join(' — ') : poner;
  return (
    <>
      <button
        ref={boton}
        type="button"
        disabled={disabled}
        aria-haspopup="dialog"
        aria-expanded={ancla !== null}
        aria-label={label}
        title={title}
        style={{
          ...entityPillStyle(tipo, isDark, { confirmado: ent !== null }),
          ...ESTILO_DE_PILDORA,
          // What is still to be chosen is read, too.
          ...(!ent && { color: theme.text.secondary }),
          cursor: disabled ? 'default' : 'pointer',
          outline: ancla ? `2px solid ${theme.functional.blue}` : undefined,
        }}
        onClick={(event) => {
          event.stopPropagation();
          setAncla(ancla ? null : event.currentTarget.getBoundingClientRect());
        }}
      >
        <Icono size={10} aria-hidden="true" />
        {!soloIcono && <span style={ESTILO_DE_TEXTO_DE_PILDORA}>{ent?.nombre ?? vacio}</span>}
        <ChevronDown size={9} aria-hidden="true" />
      </button>
      {ancla && (
        <ElegirEntidad
          {...picker}
          tipo={tipo}
          actual={ent?.id ?? null}
          ancla={ancla}
          boton={boton}
          onCerrar={() => setAncla(null)}
          onElegir={(entidad) => {
            setAncla(null);
            onElegir(entidad);
          }}
        />
      )}
    </>
  );
}
