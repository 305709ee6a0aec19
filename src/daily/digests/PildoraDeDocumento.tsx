import { ArrowUpRight } from 'lucide-react';
import { useHoverCard } from '../../entities/useHoverCard';
import { MenuDeOpciones } from '../../ui/kit';
import { movedOff, movedOnto } from '../../ui/movedOnto';
import { useTheme } from '../../ui/theme';

interface PildoraDeDocumentoProps {
  nombre: string;
  onAbrir: () => void;
}

/** A document that a digest names. A pointer that rests on it is told where a click leads. */
export function PildoraDeDocumento({ nombre, onAbrir }: PildoraDeDocumentoProps) {
  const { isDark } = useTheme();
  const { card, keep, openSoon, set } = useHoverCard<DOMRect>({ abre: 160, cierra: 0 });
  return (
    <>
      <button
        type="button"
        className="doc-ref-pill"
        data-print=""
        title={card ? undefined : nombre}
        onClick={() => {
          set(null);
          onAbrir();
        }}
        onMouseMove={(event) => {
          const place = event.currentTarget.getBoundingClientRect();
          if (movedOnto(event)) openSoon(() => place);
        }}
        onMouseLeave={(event) => {
          movedOff(event);
          keep();
        }}
      >
        <span data-t="ref">{nombre}</span>
      </button>
      <MenuDeOpciones
        modoHover
        ancla={card}
        etiqueta={nombre}
        onCerrar={() => set(null)}
        acciones={[
          {
            label: 'Docs',
            Icono: ArrowUpRight,
            color: isDark ? '#5eead4' : '#0f766e',
            onClick: onAbrir,
          },
        ]}
      />
    </>
  );
}
