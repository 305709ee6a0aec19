import { Sparkles } from 'lucide-react';
import { type ReactNode, useId, useMemo, useState } from 'react';
import type { SummaryOptions } from '../../backend/calls/summary';
import type { RowId } from '../../backend/events';
import { useUnsentForm } from '../../backend/typedText';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { ElegirPlantilla, useSaveTemplates } from '../../items/templates';
import {
  type ContentVariety,
  contentVariety,
  type LengthChoice,
} from '../../records/summaryLength';
import { TextArea } from '../../ui/Field';
import { MarcoDeModal } from '../../ui/kit';
import {
  DEFAULT_RECAP_STYLE,
  initialRecapStyle,
  recapStyleOptions,
  recapStyles,
  rememberRecapStyle,
} from './recapStyles';
import styles from './SummarizeModal.module.css';
import { SummaryLengthPicker } from './SummaryLengthPicker';
import { ESTILOS } from './templates';

interface SummarizeModalProps {
  recapId: RowId;
  open: boolean;
  onClose: () => void;
  onGenerate: (options: SummaryOptions) => void;
  transcription: string;
  /** To begin with. */
  instructions?: string | undefined;
}

/** How a summary is to be written. Whoever opens the dialog starts it. */
export const SummarizeModal = ({ open, ...dialog }: SummarizeModalProps) =>
  open ? <Dialog {...dialog} /> : null;

function Dialog({
  recapId,
  onGenerate,
  transcription,
  instructions: given = '',
  ...props
}: Omit<SummarizeModalProps, 'open'>) {
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  const workspace = userWorkspaces.find(({ id }) => id === selectedWorkspaceId);
  const content = useMemo(() => contentVariety(transcription), [transcription]);
  const [chosen, setLength] = useState<LengthChoice | null>(null);
  const length = chosen ?? content?.recommended ?? 'auto';
  const [style, setStyle] = useState(() => initialRecapStyle(workspace));
  const [begun] = useState({ instructions: given });
  const { form, change, forget, isWritten } = useUnsentForm(`pedido_de_resumen_${recapId}`, begun);
  const { instructions } = form;
  const onClose = () => {
    forget();
    props.onClose();
  };
  const saveStyles = useSaveTemplates(
    'recap_templates',
    traducir('No se pudo guardar el estilo de resumen.'),
  );

  function generate() {
    const options = recapStyleOptions(workspace, style);
    onGenerate({ length, ...options, customInstructions: instructions.trim() });
    if (workspace) rememberRecapStyle(workspace.id, style);
    onClose();
  }

  return (
    <MarcoDeModal
      Icono={Sparkles}
      titulo={traducir('Generar resumen con IA')}
      conCruz
      sinGuardar={isWritten}
      onCerrar={onClose}
      pie={{ confirmar: traducir('Generar'), icono: <Sparkles size={14} />, onConfirmar: generate }}
    >
      <div className={styles.form}>
        {content && <Contenido {...content} />}
        <Bloque titulo={traducir('Extensión del resumen')}>
          <SummaryLengthPicker
            value={length}
            onChange={setLength}
            recomendado={content?.recommended}
          />
        </Bloque>
        <Bloque titulo={traducir('Estilo')}>
          <ElegirPlantilla
            clase={ESTILOS}
            plantillas={recapStyles(workspace)}
            elegida={style}
            porDefecto={DEFAULT_RECAP_STYLE}
            onElegir={({ id }) => setStyle(id)}
            onGuardar={saveStyles}
          />
        </Bloque>
        <Bloque
          titulo={
            <>
              {traducir('Instrucciones adicionales')} <small>{traducir('(opcional)')}</small>
            </>
          }
        >
          <p className={styles.hint}>
            {traducir('Lo que escribas acá manda sobre el estilo y la extensión elegidos.')}
          </p>
          <TextArea
            rows={3}
            maxLength={2_000}
            className={styles.instructions}
            aria-label={traducir('Instrucciones adicionales')}
            placeholder={traducir(
              'Ej: Enfocate en las decisiones técnicas. Incluí los nombres de los sistemas mencionados…',
            )}
            value={instructions}
            onChange={({ target }) => change({ instructions: target.value })}
          />
        </Bloque>
      </div>
    </MarcoDeModal>
  );
}

interface BloqueProps {
  titulo: ReactNode;
  children: ReactNode;
}

function Bloque({ titulo, children }: BloqueProps) {
  const id = useId();
  return (
    <section aria-labelledby={id} className={styles.block}>
      <h3 id={id}>{titulo}</h3>
      {children}
    </section>
  );
}

/** From the most varied down. */
const VARIEDAD = [
  { above: 0.5, label: traducir('Contenido variado'), colour: '#10b981' },
  { above: 0.3, label: traducir('Contenido moderado'), colour: '#f59e0b' },
  { above: Number.NEGATIVE_INFINITY, label: traducir('Contenido repetitivo'), colour: '#ef4444' },
] as const;

function Contenido({ wordCount, diversityRatio }: ContentVariety) {
  const variety = VARIEDAD.find(({ above }) => diversityRatio > above);
  const words = wordCount < 1_000 ? wordCount : `${(wordCount / 1_000).toFixed(1)}k`;
  return (
    <section className={styles.content} aria-label={traducir('Análisis de contenido')}>
      <h3>{traducir('Análisis de contenido')}</h3>
      <p>
        <b>{words}</b> {traducir('palabras')}
      </p>
      {variety && (
        <p style={{ color: `color-mix(in srgb, ${variety.colour} 60%, var(--text-primary))` }}>
          {variety.label}
        </p>
      )}
    </section>
  );
}
