import { useQuery } from '@tanstack/react-query';
import { Link, Mic, Sparkles, X } from 'lucide-react';
import type { CSSProperties } from 'react';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { hayModeloDeHuella } from '../../../capture/voice';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import type { Meeting } from '../../../records/meeting';
import { normalizarNombre } from '../../../records/names';
import { etiquetaDeHablante, type SpeakerCentroid } from '../../../records/voice';
import { Button, IconButton } from '../../../ui/Button';
import { RowName } from '../../../ui/rowName';
import { Spinner } from '../../../ui/Spinner';
import { namedPeopleOf } from '../../summaryText/namedPeople';
import { useOpenRecap } from '../context';
import { DiarizedTranscript } from './DiarizedTranscript';
import { spokenLines } from './labels';
import { PersonSearch } from './PersonSearch';
import styles from './SpeakersPanel.module.css';
import { colourOfSpeaker } from './speakerColours';
import type { Speakers } from './useSpeakers';

/** Who spoke: each speaker, to be given a name, and the transcript in their colours. */
export function SpeakersPanel({ speakers }: { speakers: Speakers }) {
  const { recap, canEdit, entities } = useOpenRecap();
  const { speakerLinks, detectingNames } = speakers;
  const heard = recap.speaker_centroids ?? [];
  const persons = entities.filter(({ type }) => type === 'person');
  const linked = new Set(Object.values(speakerLinks).map(({ name }) => name.trim().toLowerCase()));
  const inferred = heard.flatMap(({ inferredName }) => inferredName?.trim() || []);
  const detectedNames = [...new Set([...namedPeopleOf(recap.summary), ...inferred])].filter(
    (name) => !linked.has(name.toLowerCase()),
  );
  return (
    <>
      {heard.length > 0 && canEdit && (
        <section className={styles.strip}>
          <header>
            <h3>{traducir('Hablantes detectados')}</h3>
            <span>
              {traducir('· asocialos a una persona para reconocer su voz la próxima vez')}
            </span>
            <Button
              size="sm"
              icon={<Sparkles size={13} />}
              busy={detectingNames}
              title={traducir(
                'Inferir los nombres desde la conversación (cuando se nombran entre sí)',
              )}
              onClick={() => void speakers.detectNamesFromTranscript()}
            >
              {traducir('Detectar nombres')}
            </Button>
          </header>
          <ul>
            {heard.map((speaker) => (
              <Hablante
                key={speaker.speaker}
                speaker={speaker}
                speakers={speakers}
                persons={persons}
                detectedNames={detectedNames}
              />
            ))}
          </ul>
        </section>
      )}
      {isUntold(recap) && <NadieDistinguido />}
      <DiarizedTranscript
        text={recap.transcription_diarized ?? ''}
        voices={heard}
        links={speakerLinks}
      />
    </>
  );
}

/** Nobody was told apart: the transcript has its times and nothing else. */
const isUntold = ({ speaker_centroids, transcription_diarized }: Meeting) =>
  !speaker_centroids?.length &&
  spokenLines(transcription_diarized ?? '').every(({ label }) => label === null);

function NadieDistinguido() {
  const { canEdit } = useOpenRecap();
  const { data: hayModelo } = useQuery({ queryKey: ['voice model'], queryFn: hayModeloDeHuella });
  return (
    <section className={styles.strip}>
      <header>
        <h3>{traducir('No se distinguió quién habla')}</h3>
        {canEdit && hayModelo && (
          <Button
            size="sm"
            icon={<Mic size={13} />}
            onClick={() => sendWindowEvent('qv:abrir-mi-voz', undefined)}
          >
            {traducir('Mi voz')}
          </Button>
        )}
      </header>
      <p>
        {traducir(
          'Las voces se oyeron muy bajo o muy poco para separarlas: acá está la transcripción sin nombres.',
        )}{' '}
        {canEdit &&
          traducir(
            'Para la próxima, acercá el micrófono o grabá también el sonido de la compu. Con tu voz registrada se marca lo que decís vos.',
          )}
      </p>
    </section>
  );
}

interface HablanteProps {
  speaker: SpeakerCentroid;
  speakers: Speakers;
  persons: readonly KnowledgeEntity[];
  detectedNames: readonly string[];
}

function Hablante({ speaker, speakers, persons, detectedNames }: HablanteProps) {
  const { speaker: index, match } = speaker;
  const link = speakers.speakerLinks[index];
  const isLinking = speakers.linkingSpeaker === index;
  const name = link?.name ?? etiquetaDeHablante(speaker);
  const inferred = speaker.inferredName?.trim() ?? '';
  const recognised = persons.find(({ id }) => String(id) === String(match?.knowledge_entity_id));
  const named = persons.find(
    ({ canonical_name }) =>
      inferred && normalizarNombre(canonical_name) === normalizarNombre(inferred),
  );
  const pick = (person: KnowledgeEntity) => void speakers.linkSpeakerEntity(index, person);
  const create = (name: string) => void speakers.createAndLinkSpeaker(index, name);
  return (
    <RowName value={name}>
      <li style={{ '--speaker': colourOfSpeaker(index) } as CSSProperties}>
        <b>{name}</b>
        {link && !isLinking && (
          <IconButton
            size="sm"
            label={traducir('Desvincular esta persona del hablante')}
            onClick={() => speakers.unlinkSpeaker(index)}
          >
            <X size={12} />
          </IconButton>
        )}
        {!link && recognised && !isLinking && (
          <Button
            size="sm"
            title={traducir('Voz reconocida: ¿es {{name}}? Click para confirmar la asociación', {
              name: match?.name ?? '',
            })}
            onClick={() => pick(recognised)}
          >
            🎤 ¿{match?.name}?
          </Button>
        )}
        {!link && (
          <PersonSearch
            persons={persons}
            detectedNames={detectedNames}
            disabled={isLinking}
            placeholder={
              inferred ? traducir('Buscar o crear… (¿{{name}}?)', { name: inferred }) : undefined
            }
            onPick={pick}
            onCreate={create}
          />
        )}
        {!link && named && !isLinking && (
          <Button
            size="sm"
            icon={<Link size={12} />}
            title={traducir('Asociar a {{name}} (Atlas) y guardar su voz', {
              name: named.canonical_name,
            })}
            onClick={() => pick(named)}
          >
            {traducir('Asociar a {{name}}', { name: named.canonical_name })}
          </Button>
        )}
        {!link && inferred && !named && !isLinking && (
          <Button
            size="sm"
            title={traducir('Crear «{{name}}» en el Atlas y asociar su voz', { name: inferred })}
            onClick={() => create(inferred)}
          >
            {traducir('+ Crear «{{name}}»', { name: inferred })}
          </Button>
        )}
        {isLinking && <Spinner size="xs" />}
      </li>
    </RowName>
  );
}
