import { AlignLeft } from 'lucide-react';
import { traducir } from '../../../i18n';
import { EXTENSIONES, type RecapStyle } from '../../../recaps/styles';
import type { LengthChoice } from '../../../records/summaryLength';
import { SelectorDeOpciones } from '../../../ui/SelectorDeOpciones';
import { useTheme } from '../../../ui/theme';
import { IconoDeModoDeCaptura } from '../IconoDeModoDeCaptura';
import styles from './panels.module.css';

interface SeccionResumenProps {
  recapTemplates: readonly RecapStyle[];
  summaryTemplate: string;
  elegirEstilo: (style: string) => void;
  summaryLength: LengthChoice;
  setSummaryLength: (length: LengthChoice) => void;
}

/** How the recap will be summarised. It may change until the end. */
export function SeccionResumen(props: SeccionResumenProps) {
  const { theme } = useTheme();
  return (
    <section className={styles.section}>
      <h3>{traducir('Resumen')}</h3>
      <SelectorDeOpciones
        opciones={props.recapTemplates.map((mode) => ({
          id: mode.id,
          label: mode.custom ? mode.label : traducir(mode.label),
          icon: <IconoDeModoDeCaptura mode={mode} />,
        }))}
        valor={props.summaryTemplate}
        onChange={props.elegirEstilo}
        theme={theme}
        title={traducir('Estilo del resumen automático')}
        alto={34}
      />
      <SelectorDeOpciones
        opciones={EXTENSIONES.map(({ id, label, description }) => ({
          id,
          label: `${label} · ${description}`,
        }))}
        valor={props.summaryLength}
        onChange={(length) => length && props.setSummaryLength(length)}
        theme={theme}
        iconoFijo={<AlignLeft size={14} aria-hidden="true" />}
        title={traducir('Extensión del resumen automático')}
        alto={34}
      />
    </section>
  );
}
