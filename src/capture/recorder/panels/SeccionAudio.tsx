import { traducir } from '../../../i18n';
import { GrupoDeOpciones } from '../../../ui/kit';
import { SelectorDeOpciones } from '../../../ui/SelectorDeOpciones';
import { useTheme } from '../../../ui/theme';
import type { AudioSource } from '../../session/sources';
import styles from './panels.module.css';

interface SeccionAudioProps {
  /** What is recorded can't be changed any more. */
  recording: boolean;
  audioSource: AudioSource;
  elegirAudio: (source: AudioSource) => void;
  translateTo: string;
  elegirIdioma: (language: string) => void;
}

const SOURCES = [
  { v: 'mic', label: traducir('Micrófono') },
  { v: 'system', label: traducir('Sistema') },
] as const;
const LANGUAGES = [
  { id: '', label: traducir('Sin traducir') },
  { id: 'en', label: traducir('Traducir al inglés') },
];

export function SeccionAudio(props: SeccionAudioProps) {
  const { theme } = useTheme();
  return (
    <section className={styles.section}>
      <h3>{traducir('Audio')}</h3>
      <GrupoDeOpciones
        opciones={SOURCES}
        valor={props.audioSource}
        onCambiar={props.elegirAudio}
        etiqueta={traducir('Audio')}
      />
      <SelectorDeOpciones
        opciones={LANGUAGES}
        valor={props.translateTo}
        onChange={props.elegirIdioma}
        theme={theme}
        title={traducir('Idioma')}
        disabled={props.recording}
        alto={34}
      />
    </section>
  );
}
