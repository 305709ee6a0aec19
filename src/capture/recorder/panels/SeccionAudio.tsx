import { AppWindow, Mic } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../../i18n';
import { SelectorDeOpciones } from '../../../ui/SelectorDeOpciones';
import { Switch } from '../../../ui/Switch';
import { useTheme } from '../../../ui/theme';
import { type AudioSource, canShareSound, hostAudio } from '../../session/sources';
import type { Fuentes } from '../useFuentes';
import { BotonDeFuente } from './BotonDeFuente';
import styles from './panels.module.css';

interface SeccionAudioProps {
  /** What is recorded can't be changed any more. */
  recording: boolean;
  audioSource: AudioSource;
  elegirAudio: (source: AudioSource) => void;
  translateTo: string;
  elegirIdioma: (language: string) => void;
  screenComprehension: boolean;
  alternarScreenComprension: () => void;
  /** The screen that the person shares, as it looks now. */
  pantallaEnVivo: MediaStream | null;
  fuentes: Fuentes;
  miniaturaRef: React.RefObject<HTMLDivElement | null>;
}

const SOURCES = [
  { id: 'mic', label: traducir('Micrófono'), Icono: Mic },
  { id: 'system', label: traducir('Sistema'), Icono: AppWindow },
] as const;
const LANGUAGES = [
  { id: '', label: traducir('Sin traducir') },
  { id: 'en', label: traducir('Traducir al inglés') },
];

export function SeccionAudio(props: SeccionAudioProps) {
  const { theme } = useTheme();
  const { recording, audioSource, screenComprehension, fuentes, pantallaEnVivo } = props;
  const [canHearSystem] = useState(() => Boolean(hostAudio()) || canShareSound());
  const isSeen = screenComprehension && (fuentes.puedeElegirFuente || pantallaEnVivo);
  return (
    <section className={styles.section}>
      <h3>{traducir('Audio')}</h3>
      <fieldset className={styles.sources} aria-label={traducir('Audio')} disabled={recording}>
        {SOURCES.filter(({ id }) => id === 'mic' || canHearSystem).map(({ id, label, Icono }) => (
          <label key={id}>
            <input
              type="radio"
              name="audio-source"
              checked={audioSource === id}
              onChange={() => props.elegirAudio(id)}
            />
            <Icono size={14} aria-hidden="true" />
            {label}
          </label>
        ))}
      </fieldset>
      {audioSource === 'system' && (
        <label
          className={styles.comprehension}
          data-on={screenComprehension || undefined}
          title={traducir(
            'Cada ~30 segundos toma una captura de pantalla y la analiza con IA. Genera descripciones de lo que se está mostrando, que quedan sincronizadas con la transcripción de audio.',
          )}
        >
          <span>{traducir('Screen Comprensión')}</span>
          <Switch
            label={traducir('Screen Comprensión')}
            checked={screenComprehension}
            onChange={props.alternarScreenComprension}
          />
        </label>
      )}
      {isSeen && (
        <BotonDeFuente
          fuentes={fuentes}
          pantallaEnVivo={pantallaEnVivo}
          recording={recording}
          miniaturaRef={props.miniaturaRef}
        />
      )}
      <SelectorDeOpciones
        opciones={LANGUAGES}
        valor={props.translateTo}
        onChange={props.elegirIdioma}
        theme={theme}
        title={traducir('Idioma')}
        disabled={recording}
        alto={34}
      />
    </section>
  );
}
