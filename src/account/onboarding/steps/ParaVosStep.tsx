import { useEffect, useEffectEvent, useState } from 'react';
import { marcarAvisosAhoraNo, useAvisosDelSistema } from '../../../backend/push';
import { useAuth } from '../../../backend/session';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import {
  computeDayZones,
  EnergyModalPortal,
  InsigniaCurvaDeEnergia,
  InsigniaDeVoz,
  resumenDeEnergia,
  usePlannerPrefs,
} from '../../../calendar/planner';
import { useMiVoz, VoiceEnrollmentPortal } from '../../../capture/voice';
import { traducir } from '../../../i18n';
import { FilaDeAvisos } from '../../../settings/notices';
import { Button } from '../../../ui/Button';
import { FilaConInsignia } from '../../../ui/kit';
import { StepHeading } from './StepHeading';
import styles from './steps.module.css';

/** The blank tells it from fitting a picture. */
const AJUSTAR = traducir('Ajustar ').trim();

/** What Quorvanelle can know of a person. A rehearsal only shows it. */
export function ParaVosStep({ ensayo }: { ensayo: boolean }) {
  const [abierto, setAbierto] = useState<'voz' | 'energia' | null>(null);
  const [isRehearsed, setRehearsed] = useState(false);
  const doing = (action: () => void) => (ensayo ? () => setRehearsed(true) : action);
  const { getToken } = useAuth();
  const miVoz = useMiVoz({ getToken });
  // Where no voice can be told from another there is nothing to enrol.
  const hayVoz = miVoz.hayModelo || miVoz.vector !== null;
  return (
    <div>
      <StepHeading
        titulo={traducir('Que Quorvanelle te conozca')}
        linea={
          hayVoz
            ? traducir(
                'Tres cosas, si querés. Ninguna es obligatoria y las tenés siempre en tu perfil.',
              )
            : traducir(
                'Dos cosas, si querés. Ninguna es obligatoria y las tenés siempre en tu perfil.',
              )
        }
      />
      <div className={styles.rows}>
        <Avisos ensayo={ensayo} doing={doing} />
        {hayVoz && (
          <MiVoz
            doing={doing}
            miVoz={miVoz}
            open={abierto === 'voz'}
            onOpen={(is) => setAbierto(is ? 'voz' : null)}
          />
        )}
        <TuEnergia doing={doing} onAbrir={() => setAbierto('energia')} />
      </div>
      {isRehearsed && (
        <p role="status" className={styles.note}>
          {traducir('Ensayo: acá no se activa ni se graba nada.')}
        </p>
      )}
      <EnergyModalPortal open={abierto === 'energia'} onClose={() => setAbierto(null)} />
    </div>
  );
}

interface RowProps {
  /** What a button does; nothing in a rehearsal. */
  doing: (action: () => void) => () => void;
}

function Avisos({ ensayo, doing }: RowProps & { ensayo: boolean }) {
  const { getToken } = useAuth();
  const { estado, pidiendo, activar, escritorio } = useAvisosDelSistema({ getToken });
  const leave = useEffectEvent(() => {
    if (!ensayo && !escritorio && estado === 'prompt') marcarAvisosAhoraNo();
  });
  useEffect(() => () => leave(), []);
  if (!estado) return null;
  return (
    <FilaDeAvisos
      estado={estado}
      pidiendo={pidiendo}
      activar={doing(() => void activar())}
      {...(ensayo && { abrirAjustes: doing(() => {}) })}
    />
  );
}

interface MiVozProps extends RowProps {
  miVoz: ReturnType<typeof useMiVoz>;
  open: boolean;
  onOpen: (open: boolean) => void;
}

function MiVoz({ miVoz, doing, open, onOpen }: MiVozProps) {
  const { getToken } = useAuth();
  const { cargando, vector, recargar } = miVoz;
  useWindowEvents({ 'qv:huella-de-voz': () => void recargar() });
  return (
    <FilaConInsignia
      insignia={<InsigniaDeVoz apagada={!vector} />}
      titulo={traducir('Mi voz')}
      texto={
        vector
          ? traducir('En tus recaps, lo que decís vos queda marcado como «Yo».')
          : traducir(
              'Leés cinco frases, en un minuto, y en tus recaps lo que decís vos queda marcado como «Yo».',
            )
      }
      hecho={vector !== null && traducir('Registrada')}
    >
      {!vector && (
        <Button size="sm" disabled={cargando} onClick={doing(() => onOpen(true))}>
          {traducir('Grabar')}
        </Button>
      )}
      <VoiceEnrollmentPortal
        open={open}
        getToken={getToken}
        onClose={() => {
          onOpen(false);
          void recargar();
        }}
      />
    </FilaConInsignia>
  );
}

function TuEnergia({ doing, onAbrir }: RowProps & { onAbrir: () => void }) {
  const { planner, cargando, configurada } = usePlannerPrefs();
  const { momento, pico } = resumenDeEnergia(planner);
  return (
    <FilaConInsignia
      insignia={<InsigniaCurvaDeEnergia zones={computeDayZones(planner)} apagada={!configurada} />}
      titulo={traducir('Tu energía')}
      texto={
        configurada
          ? `${traducir('Rendís mejor')}: ${momento} · ${pico}`
          : traducir('Cuándo rendís mejor: el planificador pone lo difícil en tu pico.')
      }
      hecho={configurada && traducir('Configurada')}
    >
      <Button
        size="sm"
        variant={configurada ? 'quiet' : 'secondary'}
        disabled={cargando}
        onClick={doing(onAbrir)}
      >
        {configurada ? AJUSTAR : traducir('Elegir')}
      </Button>
    </FilaConInsignia>
  );
}
