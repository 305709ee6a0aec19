import { useQuery } from '@tanstack/react-query';
import { type ReactEventHandler, useState } from 'react';
import { idiomaActual, traducir } from '../../../i18n';
import styles from './Media.module.css';
import type { Paso } from './pasos';
import { useAfter } from './useAfter';

/** The pictures show the application, so each language has its own. */
const dibujoDelTour = (file: string) =>
  `/onboarding/${idiomaActual() === 'en' ? 'en/' : ''}${file}`;

/** The files of a video: itself, and the picture that stands for it. */
const videoDelTour = (name: string) => ({
  src: `/onboarding/${name}.mp4`,
  poster: dibujoDelTour(`${name}.jpg`),
});

export function MediaDelTour({ media }: { media: NonNullable<Paso['media']> }) {
  return (
    <div className={styles.frame}>
      {'picture' in media ? (
        <img src={dibujoDelTour(media.picture)} alt="" />
      ) : (
        <Video key={media.video} name={media.video} loop />
      )}
    </div>
  );
}

interface VideoProps {
  name: string;
  loop?: boolean;
  speed?: number;
  onTimeUpdate?: ReactEventHandler<HTMLVideoElement>;
  onEnded?: () => void;
}

/** The picture alone, where the video hasn't been put in place. */
function Video({ name, speed = 1, ...rest }: VideoProps) {
  const { src, poster } = videoDelTour(name);
  if (!useHayVideo(name)) return <img src={poster} alt="" />;
  return (
    <video
      src={src}
      poster={poster}
      {...rest}
      autoPlay
      muted
      playsInline
      onLoadedMetadata={({ currentTarget }) => {
        currentTarget.playbackRate = speed;
      }}
    />
  );
}

function useHayVideo(name: string): boolean {
  const { src } = videoDelTour(name);
  const { data = false } = useQuery({
    queryKey: ['video', src],
    queryFn: async () => {
      const { ok, headers } = await fetch(src, { method: 'HEAD' });
      return ok && Boolean(headers.get('content-type')?.startsWith('video/'));
    },
    staleTime: Number.POSITIVE_INFINITY,
  });
  return data;
}

const CLIPS_DEL_RECAP = [
  {
    name: 'grabando',
    speed: 2.5,
    title: traducir('1 · Grabás'),
    text: traducir(
      'Apretás Grabar y la app escucha la reunión, también el audio de la compu. Podés tomar notas mientras.',
    ),
  },
  {
    name: 'resumen',
    speed: 1.5,
    title: traducir('2 · Te llega el recap'),
    text: traducir('Al cortar, la IA transcribe y arma el resumen: qué se habló y qué se decidió.'),
  },
  {
    name: 'accionables',
    speed: 1.75,
    title: traducir('3 · Accionables → tareas'),
    text: traducir(
      'Los pendientes que salieron de la charla. Prendés los que valen y se vuelven tareas.',
    ),
  },
] as const;

/** How long a picture stands where there is no video. */
const PICTURE_MS = 6_000;

/** How a meeting becomes tasks, one clip after the other. */
export function CarruselDelRecap({ onUltimo }: { onUltimo: () => void }) {
  const [at, setAt] = useState(0);
  const [played, setPlayed] = useState(0);
  const clip = CLIPS_DEL_RECAP[at] ?? CLIPS_DEL_RECAP[0];
  const isLast = at === CLIPS_DEL_RECAP.length - 1;
  const hayVideo = useHayVideo(clip.name);

  function ir(next: number) {
    setAt(next);
    setPlayed(0);
    if (next === CLIPS_DEL_RECAP.length - 1) onUltimo();
  }
  useAfter(PICTURE_MS, hayVideo || isLast ? null : clip.name, () => ir(at + 1));

  return (
    <div>
      <div className={styles.segments}>
        {CLIPS_DEL_RECAP.map(({ name, title }, index) => (
          <button
            key={name}
            type="button"
            title={title}
            aria-label={title}
            aria-current={index === at || undefined}
            onClick={() => ir(index)}
          >
            <span
              data-timed={(index === at && !hayVideo) || undefined}
              style={{ scale: `${index === at && hayVideo ? played : Number(index <= at)} 1` }}
            />
          </button>
        ))}
      </div>
      <div className={styles.frame}>
        <Video
          key={clip.name}
          name={clip.name}
          speed={clip.speed}
          loop={isLast}
          onTimeUpdate={({ currentTarget: { currentTime, duration } }) =>
            setPlayed(duration > 0 ? currentTime / duration : 0)
          }
          onEnded={() => ir(at + 1)}
        />
      </div>
      <p className={styles.caption}>
        <b>{clip.title}</b> {clip.text}
      </p>
    </div>
  );
}
