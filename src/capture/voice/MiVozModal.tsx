import { AudioLines, Check, Clock, Mic, MicOff, Quote, Square, X } from 'lucide-react';
import { useId } from 'react';
import { traducir } from '../../i18n';
import { Button, IconButton } from '../../ui/Button';
import { COLOR_MARCA } from '../../ui/colours';
import { DialogFrame } from '../../ui/DialogFrame';
import { BarraDePasos } from './BarraDePasos';
import { LevelBars } from './LevelBars';
import { useAnalyserLevel } from './levels';
import styles from './MiVoz.module.css';
import { useMiVoz } from './useMiVoz';
import { VoiceFingerprintRing } from './VoiceFingerprintRing';
import { VoiceOrb } from './VoiceOrb';

interface MiVozModalProps {
  onClose: () => void;
  getToken: () => Promise<string | null> | string | null;
}

type MiVoz = ReturnType<typeof useMiVoz>;

/** Five sentences read aloud, and recaps know what the person said themselves. */
export function MiVozModal({ onClose, getToken }: MiVozModalProps) {
  const titleId = useId();
  const miVoz = useMiVoz({ getToken });
  const { paso, grabando, analizador, guardando } = miVoz;
  const nivel = useAnalyserLevel(analizador, grabando);
  const isBusy = paso === 'calculando' && !guardando;
  const close = () => {
    if (isBusy) return;
    miVoz.cancelar();
    onClose();
  };
  return (
    <DialogFrame
      labelledBy={titleId}
      onClose={close}
      busy={isBusy}
      dim={0.6}
      className={styles.dialog}
    >
      <header className={styles.header}>
        <IconButton
          className={styles.close}
          variant="secondary"
          label={traducir('Cerrar')}
          disabled={isBusy}
          onClick={close}
        >
          <X size={16} />
        </IconButton>
        <Picture miVoz={miVoz} nivel={nivel} />
        {paso === 'leyendo' && (
          <LevelBars
            nivel={nivel}
            activo={grabando}
            color={grabando ? COLOR_MARCA : 'var(--text-faint)'}
          />
        )}
      </header>
      <div className={styles.body}>
        {paso === 'inicio' && <Inicio miVoz={miVoz} titleId={titleId} />}
        {paso === 'leyendo' && <Leyendo miVoz={miVoz} titleId={titleId} />}
        {paso === 'calculando' && (
          <>
            <h2 id={titleId}>{traducir('Armando tu huella de voz…')}</h2>
            <p>{traducir('Son unos segundos. Todo pasa en tu compu.')}</p>
          </>
        )}
        {paso === 'hecho' && (
          <>
            <span className={styles.done}>
              <Check size={14} aria-hidden="true" /> {traducir('Voz registrada')}
            </span>
            <h2 id={titleId}>{traducir('Ésta es tu huella de voz')}</h2>
            <p>
              {traducir(
                'Listo. Desde el próximo recap, lo que digas vos va a quedar marcado como «Yo».',
              )}
            </p>
            <Button variant="primary" size="lg" data-foco="" onClick={onClose}>
              {traducir('Listo')}
            </Button>
          </>
        )}
      </div>
    </DialogFrame>
  );
}

function Picture({ miVoz, nivel }: { miVoz: MiVoz; nivel: number }) {
  const { paso, grabando, vector } = miVoz;
  if (paso === 'hecho') return <VoiceFingerprintRing vector={vector} tamano={170} animada />;
  if (paso === 'calculando') return <VoiceOrb estado="pensando" tamano={150} />;
  const Icono = paso === 'inicio' ? AudioLines : Mic;
  return (
    <VoiceOrb estado={grabando ? 'escuchando' : 'quieto'} nivel={nivel} tamano={150}>
      {!grabando && <Icono size={26} aria-hidden="true" />}
    </VoiceOrb>
  );
}

const CHIPS = [
  { Icono: Quote, label: traducir('5 frases') },
  { Icono: Clock, label: traducir('Un minuto') },
  { Icono: MicOff, label: traducir('El audio no se guarda') },
];

interface StepProps {
  miVoz: MiVoz;
  titleId: string;
}

function Inicio({ miVoz, titleId }: StepProps) {
  const { idioma, setIdioma, cargando, hayModelo, error, empezar } = miVoz;
  return (
    <>
      <h2 id={titleId}>{traducir('Enseñale tu voz a Quorvanelle')}</h2>
      <p>
        {traducir(
          'Con tu voz registrada, en tus recaps lo que decís vos queda marcado como «Yo», y lo que te comprometés a hacer queda a tu nombre; lo que le pedís a otro, no.',
        )}{' '}
        {traducir(
          'Y en las reuniones donde hablás, el recap suma la pestaña «Vos»: cómo te fue y en qué mejorar.',
        )}
      </p>
      <ul className={styles.chips}>
        {CHIPS.map(({ Icono, label }) => (
          <li key={label}>
            <Icono size={13} aria-hidden="true" /> {label}
          </li>
        ))}
      </ul>
      <fieldset className={styles.languages} aria-label={traducir('Idioma')}>
        {(['es', 'en'] as const).map((each) => (
          <button
            key={each}
            type="button"
            aria-pressed={each === idioma}
            onClick={() => setIdioma(each)}
          >
            {each === 'es' ? 'Español' : 'English'}
          </button>
        ))}
      </fieldset>
      {!hayModelo && (
        <p role="status" className={styles.error}>
          {traducir('En este servidor todavía no se puede: falta el modelo que reconoce voces.')}
        </p>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <Button
        variant="primary"
        size="lg"
        data-foco=""
        disabled={cargando || !hayModelo}
        onClick={() => void empezar()}
      >
        {traducir('Empezar')}
      </Button>
      <small>
        {traducir(
          'Al registrarla aceptás que guardemos una huella numérica de tu voz para reconocerte en tus recaps. El audio de las frases no se guarda. La podés borrar cuando quieras.',
        )}
      </small>
    </>
  );
}

function Leyendo({ miVoz, titleId }: StepProps) {
  const { frases, frase, grabando, alternar, error } = miVoz;
  return (
    <>
      <BarraDePasos total={frases.length} actual={frase} colorVacio="var(--bg-tertiary)" />
      <span className={styles.count}>
        {traducir('Frase')} {frase + 1} / {frases.length}
      </span>
      <h2 id={titleId} className={styles.sentence} lang={miVoz.idioma}>
        “{frases[frase]}”
      </h2>
      <button
        type="button"
        data-foco=""
        className={styles.record}
        data-grabando={grabando || undefined}
        aria-label={grabando ? traducir('Cortar') : traducir('Grabar')}
        onClick={alternar}
      >
        {grabando ? <Square size={20} fill="currentColor" /> : <Mic size={24} />}
      </button>
      <p>
        {grabando
          ? traducir('Leé la frase y hacé clic para cortar')
          : traducir('Hacé clic y leé la frase en voz alta, con tu forma normal de hablar')}
      </p>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </>
  );
}
