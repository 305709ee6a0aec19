import { SpellCheck } from 'lucide-react';
import { createPortal } from 'react-dom';
import { traducir } from '../../i18n';
import { PildoraDeEstado } from '../../ui/kit';
import type { Falta } from './findings';
import { clearMarks } from './marks';
import { type FaltasOptions, useFaltas } from './useFaltas';

const LISTED = 12;

/** How many words of the open document are misspelt, in the corner of the screen. */
export function FaltasDeOrtografia(props: FaltasOptions) {
  const { faltas, isCorrecting, mostrar, corregir, descartar } = useFaltas(props);
  const corner = document.getElementById('qv-corner-stack');
  if (!corner || faltas.length === 0) return null;
  return createPortal(
    <div onPointerEnter={() => void mostrar()} onPointerLeave={clearMarks}>
      {isCorrecting ? (
        <PildoraDeEstado status="generating" label={traducir('Corrigiendo…')} />
      ) : (
        <PildoraDeEstado
          status="done"
          icon={<SpellCheck size={16} color="#ef4444" aria-hidden="true" />}
          label={
            faltas.length === 1
              ? traducir('1 falta de ortografía')
              : traducir('{{n}} faltas de ortografía', { n: faltas.length })
          }
          title={listed(faltas)}
          actionLabel={traducir('Corregir')}
          onNavigate={() => void corregir()}
          onDismiss={descartar}
        />
      )}
    </div>,
    corner,
  );
}

function listed(faltas: readonly Falta[]): string {
  const lines = faltas.slice(0, LISTED).map(({ mal, bien }) => (bien ? `${mal} → ${bien}` : mal));
  return [...lines, ...(faltas.length > LISTED ? ['…'] : [])].join('\n');
}
