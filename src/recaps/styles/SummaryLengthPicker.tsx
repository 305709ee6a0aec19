import { traducir } from '../../i18n';
import { TarjetaDeOpcion } from '../../items/templates';
import type { LengthChoice, SummaryLength } from '../../records/summaryLength';
import styles from './SummarizeModal.module.css';

interface Extension {
  id: LengthChoice;
  label: string;
  description: string;
}

/** The lengths of a summary, the one that goes by what was said first. */
export const EXTENSIONES: readonly Extension[] = [
  { id: 'auto', label: traducir('Automática'), description: traducir('Según lo hablado') },
  { id: 'concise', label: traducir('Breve'), description: traducir('Lo esencial') },
  { id: 'balanced', label: traducir('Media'), description: traducir('Una o dos páginas') },
  { id: 'full', label: traducir('Completa'), description: traducir('Sin dejar nada afuera') },
];

interface SummaryLengthPickerProps {
  value: LengthChoice;
  onChange: (length: LengthChoice) => void;
  /** What suits the recap. */
  recomendado?: SummaryLength | null;
}

export const SummaryLengthPicker = ({ value, onChange, recomendado }: SummaryLengthPickerProps) => (
  <div className={styles.lengths}>
    {EXTENSIONES.map(({ id, label, description }) => (
      <TarjetaDeOpcion
        key={id}
        titulo={label}
        ayuda={id === recomendado ? traducir('Recomendada') : description}
        elegida={id === value}
        onElegir={() => onChange(id)}
      />
    ))}
  </div>
);
