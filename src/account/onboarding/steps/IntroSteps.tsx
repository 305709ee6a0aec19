import {
  AlarmClock,
  CalendarDays,
  CalendarPlus,
  ListChecks,
  type LucideIcon,
  Mic,
  NotebookPen,
  Share2,
  Sparkles,
  Timer,
} from 'lucide-react';
import { traducir } from '../../../i18n';
import { APP_STORE_URL, DOWNLOADS_PAGE_URL } from '../../../platform/deployment';
import { Logo } from '../../../ui/Logo';
import { TarjetaQR } from '../../../ui/TarjetaQR';
import { useTheme } from '../../../ui/theme';
import { ILUSTRACIONES_DE_ALTA } from '../illustrations/scenes';
import { StepHeading } from './StepHeading';
import styles from './steps.module.css';

export function WelcomeStep() {
  const { isDark } = useTheme();
  return (
    <div className={styles.intro}>
      <Illustration name="bienvenida" color="#007AFF" />
      <Logo size="sm" dark={isDark} />
      <StepHeading
        titulo={traducir('Bienvenido a Quorvanelle')}
        linea={traducir('Soltá lo que pase en el día; ordenarlo es tarea nuestra.')}
      />
      <ul className={styles.three}>
        <Feature
          icon={NotebookPen}
          titulo={traducir('Tu nota de hoy')}
          texto={traducir('Cada día abre una hoja nueva.')}
        />
        <Feature
          icon={Mic}
          titulo={traducir('Dictá o grabá una reunión')}
          texto={traducir('Vuelve transcrita y resumida en puntos.')}
        />
        <Feature
          icon={Share2}
          titulo={traducir('Compartí desde otra app')}
          texto={traducir('Un link o una foto caen en la nota.')}
        />
      </ul>
    </div>
  );
}

export function ChatsStep() {
  return (
    <div className={styles.intro}>
      <Illustration name="chats" color="#25D366" />
      <StepHeading
        titulo={traducir('Llevalo en el teléfono')}
        linea={traducir('Bajate la app para grabar reuniones, dictar y recibir los avisos.')}
      />
      <div className={styles.codes}>
        <Download name="iPhone" url={APP_STORE_URL} />
        <Download name="Android" url={DOWNLOADS_PAGE_URL} />
      </div>
      <p className={styles.chat}>
        <strong>{traducir('WhatsApp y Telegram, desde la app.')}</strong>{' '}
        {traducir(
          'Una vez instalada, conectalos en un toque y mandale al bot mensajes, audios o fotos: caen en tu nota del día.',
        )}
      </p>
    </div>
  );
}

export function TareasStep() {
  return (
    <div className={styles.intro}>
      <StepHeading
        titulo={traducir('Tareas, foco y agenda')}
        linea={traducir(
          'Las tareas salen solas de lo que capturaste, y el día se arma con tu calendario.',
        )}
      />
      <div className={styles.two}>
        <div>
          <Illustration name="tareas" color="#007AFF" />
          <ul className={styles.column}>
            <Feature
              icon={Sparkles}
              titulo={traducir('Se detectan solas')}
              texto={traducir(
                'De tu nota del día o de WhatsApp. También podés declararlas empezando un renglón con ✅.',
              )}
            />
            <Feature
              icon={ListChecks}
              titulo={traducir('Limpieza')}
              texto={traducir('Repasás las viejas de a una y la lista vuelve a servir.')}
            />
            <Feature
              icon={Timer}
              titulo={traducir('Pomodoro')}
              texto={traducir('Bloques de foco y descanso, desde el menú de tu cuenta.')}
            />
          </ul>
        </div>
        <div>
          <Illustration name="agenda" color="#FF9500" />
          <ul className={styles.column}>
            <Feature
              icon={CalendarDays}
              titulo={traducir('Todos tus calendarios, juntos')}
              texto={traducir(
                'Conectá Google, Microsoft (Outlook) o Apple y miralos junto a tu calendario de Quorvanelle.',
              )}
            />
            <Feature
              icon={CalendarPlus}
              titulo={traducir('Ponele hora a una tarea')}
              texto={traducir('Y se acomoda sola en el día, al lado de tus reuniones.')}
            />
            <Feature
              icon={AlarmClock}
              titulo={traducir('Recordatorios')}
              texto={traducir('Escribí ⏰ 15:30 en la nota y te avisamos.')}
            />
          </ul>
        </div>
      </div>
    </div>
  );
}

interface IllustrationProps {
  name: keyof typeof ILUSTRACIONES_DE_ALTA;
  color: string;
}

function Illustration({ name, color }: IllustrationProps) {
  const { isDark } = useTheme();
  const Scene = ILUSTRACIONES_DE_ALTA[name];
  return <Scene dark={isDark} color={color} />;
}

function Download({ name, url }: { name: string; url: string }) {
  return (
    <figure>
      <TarjetaQR size={120} url={new URL(url, location.origin).href} />
      <figcaption>{name}</figcaption>
    </figure>
  );
}

interface FeatureProps {
  icon: LucideIcon;
  titulo: string;
  texto: string;
}

function Feature({ icon: Icon, titulo, texto }: FeatureProps) {
  return (
    <li className={styles.feature}>
      <Icon size={18} aria-hidden="true" />
      <span>
        <strong>{titulo}</strong>
        <small>{texto}</small>
      </span>
    </li>
  );
}
