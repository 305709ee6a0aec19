import {
  BarraDeIlustracion as Barra,
  LienzoDeIlustracion as Lienzo,
  paletaDeIlustracion,
  TarjetaDeIlustracion as Tarjeta,
  Tilde,
} from './kit';
import { SimboloGrabar } from './SimboloGrabar';

interface SceneProps {
  dark: boolean;
  color: string;
}

/** A note of the day, something already ticked in it, and the microphone at hand. */
function Bienvenida({ dark, color }: SceneProps) {
  const p = paletaDeIlustracion(dark, color);
  return (
    <Lienzo>
      <Tarjeta x={70} y={8} ancho={180} alto={114} p={p} />
      <Barra x={88} y={26} ancho={74} alto={7} color={p.acento} />
      <Barra x={88} y={46} ancho={138} color={p.tinta} />
      <Barra x={88} y={60} ancho={116} color={p.tinta} />
      <Barra x={88} y={74} ancho={86} color={p.tintaSuave} />
      <rect x={88} y={91} width={104} height={20} rx={10} fill={p.acento} opacity={0.14} />
      <circle cx={99} cy={101} r={6} fill={p.acento} />
      <Tilde x={98.5} y={101} color={p.sobreAcento} />
      <Barra x={112} y={98} ancho={66} color={p.acento} />
      <circle cx={250} cy={66} r={21} fill={p.acento} />
      <rect x={245.5} y={54} width={9} height={15} rx={4.5} fill={p.sobreAcento} />
      <path
        d="M241.500 65 a8.500 8.500 0 0 0 17 0 M250 73.500 v4.500"
        fill="none"
        stroke={p.sobreAcento}
        strokeWidth={2}
        strokeLinecap="round"
      />
    </Lienzo>
  );
}

const VOICE = [5, 9, 14, 8, 12, 16, 10, 6, 13, 9, 5, 8];

/** A chat in which a message, an answer and a voice note all arrive. */
function Chats({ dark, color }: SceneProps) {
  const p = paletaDeIlustracion(dark, color);
  return (
    <Lienzo>
      <path
        d="M166 4 h88 a12 12 0 0 1 12 12 v22 l6 8 h-106 a12 12 0 0 1 -12 -12 v-18 a12 12 0 0 1 12 -12 z"
        fill={p.acento}
      />
      <Barra x={170} y={16} ancho={78} color={p.sobreAcento} />
      <Barra x={170} y={29} ancho={52} color={p.sobreAcento} />
      <Tarjeta x={50} y={50} ancho={128} alto={36} p={p} r={12} />
      <circle cx={69} cy={68} r={8} fill={p.acento} />
      <Tilde x={68.5} y={68} color={p.sobreAcento} />
      <Barra x={86} y={59} ancho={74} color={p.tinta} />
      <Barra x={86} y={71} ancho={48} color={p.tintaSuave} />
      <rect x={140} y={94} width={130} height={32} rx={16} fill={p.acento} />
      <path d="M155 103.500 l11 6.500 l-11 6.500 z" fill={p.sobreAcento} />
      {VOICE.map((alto, i) => (
        <rect
          // biome-ignore lint/suspicious/noArrayIndexKey: a fixed drawing
          key={i}
          x={175 + i * 7}
          y={110 - alto / 2}
          width={3}
          height={alto}
          rx={1.5}
          fill={p.sobreAcento}
        />
      ))}
    </Lienzo>
  );
}

const RING = 2 * Math.PI * 30;

/** Two things done, one to go, and the focus timer running beside them; or without it, in the middle. */
function Tareas({ dark, color, sinFoco = false }: SceneProps & { sinFoco?: boolean }) {
  const p = paletaDeIlustracion(dark, color);
  const rows = [
    { y: 36, ancho: 84, done: true },
    { y: 65, ancho: 66, done: true },
    { y: 94, ancho: 92, done: false },
  ];
  return (
    <Lienzo>
      <g transform={sinFoco ? 'translate(62 0)' : undefined}>
        <Tarjeta x={28} y={12} ancho={158} alto={106} p={p} />
        {rows.map(({ y, ancho, done }) => (
          <g key={y}>
            <rect
              x={44}
              y={y - 8}
              width={16}
              height={16}
              rx={5}
              fill={done ? p.acento : 'none'}
              stroke={done ? p.acento : p.tinta}
              strokeWidth={1.5}
            />
            {done && <Tilde x={51.5} y={y} color={p.sobreAcento} />}
            <Barra x={72} y={y - 3} ancho={ancho} color={done ? p.tintaSuave : p.tinta} />
          </g>
        ))}
      </g>
      {!sinFoco && (
        <g fill="none" strokeLinecap="round">
          <circle cx={246} cy={65} r={30} stroke={p.tintaSuave} strokeWidth={7} />
          <circle
            cx={246}
            cy={65}
            r={30}
            stroke={p.acento}
            strokeWidth={7}
            strokeDasharray={`${RING * 0.68} ${RING}`}
            transform="rotate(-90 246 65)"
          />
          <path d="M246 50 v15 l10 6" stroke={p.acento} strokeWidth={2.5} strokeLinejoin="round" />
        </g>
      )}
    </Lienzo>
  );
}

/** A day with two things in it, a free hour, and a bell that remembers. */
function Agenda({ dark, color }: SceneProps) {
  const p = paletaDeIlustracion(dark, color);
  const event = (y: number, ancho: number) => (
    <>
      <rect x={104} y={y - 11} width={122} height={22} rx={6} fill={p.acento} opacity={0.15} />
      <rect x={104} y={y - 11} width={4} height={22} rx={2} fill={p.acento} />
      <Barra x={116} y={y - 3} ancho={ancho} color={p.acento} />
    </>
  );
  return (
    <Lienzo>
      <Tarjeta x={50} y={8} ancho={196} alto={114} p={p} />
      {[32, 65, 98].map((y) => (
        <g key={y}>
          <Barra x={64} y={y - 3} ancho={22} color={p.tinta} />
          <path d={`M94 ${y} h138`} stroke={p.tintaSuave} strokeWidth={1} />
        </g>
      ))}
      {event(32, 72)}
      <rect
        x={104.5}
        y={54.5}
        width={121}
        height={21}
        rx={6}
        fill="none"
        stroke={p.tinta}
        strokeDasharray="4 4"
      />
      {event(98, 48)}
      <circle cx={248} cy={108} r={18} fill={p.acento} />
      <path
        d="M241 111 v-4.500 a7 7 0 0 1 14 0 v4.500 l1.800 2.700 h-17.600 z M245.800 116.500 a2.300 2.300 0 0 0 4.400 0"
        fill={p.sobreAcento}
      />
    </Lienzo>
  );
}

const WAVE = [10, 22, 34, 18, 28, 40, 16];

/** What is said becomes a note, while the button records. */
function Hablar({ dark, color }: SceneProps) {
  const p = paletaDeIlustracion(dark, color);
  return (
    <Lienzo>
      <Tarjeta x={22} y={18} ancho={118} alto={94} p={p} />
      <Barra x={38} y={34} ancho={58} alto={7} color={p.acento} />
      <Barra x={38} y={54} ancho={86} color={p.tinta} />
      <Barra x={38} y={68} ancho={70} color={p.tinta} />
      <rect x={38} y={84} width={86} height={14} rx={7} fill={p.acento} opacity={0.16} />
      {WAVE.map((alto, i) => (
        <rect
          // biome-ignore lint/suspicious/noArrayIndexKey: a fixed drawing
          key={i}
          x={154 + i * 9}
          y={74 - alto / 2}
          width={4}
          height={alto}
          rx={2}
          fill={p.acento}
          opacity={(i + 2) / (WAVE.length + 1)}
        />
      ))}
      <circle cx={260} cy={74} r={42} fill={p.acento} opacity={0.1} />
      <circle cx={260} cy={74} r={34} fill={p.acento} opacity={0.2} />
      <circle cx={260} cy={74} r={26} fill={p.acento} />
      <SimboloGrabar centrado size={28} x={246} y={60} color={p.sobreAcento} />
      <Tarjeta x={222} y={4} ancho={76} alto={22} p={p} r={11} />
      <rect x={232} y={10} width={11} height={9} rx={2} fill="none" stroke={p.acento} />
      <Barra x={249} y={12} ancho={28} color={p.tinta} />
      <path d="M283 13 l3 3 l3 -3" fill="none" stroke={p.tinta} strokeLinecap="round" />
    </Lienzo>
  );
}

export const ILUSTRACIONES_DE_ALTA = {
  bienvenida: Bienvenida,
  hablar: Hablar,
  chats: Chats,
  tareas: Tareas,
  agenda: Agenda,
};
