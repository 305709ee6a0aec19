import { useMemo } from 'react';
import { traducir } from '../../i18n';
import type { DetectedEntities } from '../../records/dailyNote';
import { nameFinder } from '../../records/lines/names';
import { useEntidades } from '../entities/context';
import { useLineas } from '../lines/context';
import { AtlasStarterTagsCard } from '../names/AtlasStarterTagsCard';
import { tipoDe } from '../names/atlasIndex';
import { DisambiguationCard } from '../names/DisambiguationCard';
import { nombresDe, nombresPorMostrar } from '../names/matchNames';
import { useAtlasStarterTags } from '../names/useAtlasStarterTags';
import type { useDisambiguation } from '../names/useDisambiguation';
import { useDailyScreen } from '../screen/context';
import type { DiaDelPanel } from './filas';
import { SeccionDelPanel } from './SeccionDelPanel';
import { TagGroup } from './TagGroup';

interface EtiquetasDelDiaProps extends Pick<DiaDelPanel, 'atlas' | 'ocultos'> {
  entities: DetectedEntities;
  /** Who is meant by them. */
  quienes: ReturnType<typeof useDisambiguation>;
  text: string;
  isClosed: boolean;
}

const COLORES = ['var(--blue)', 'var(--green)', 'var(--orange)', 'var(--text-subtle)'];

/** Whom and what a day names, with a question where a name may be several. */
export function EtiquetasDelDia({
  entities,
  quienes: { resolution, respuestas, responder },
  text,
  isClosed,
  atlas,
  ocultos,
}: EtiquetasDelDiaProps) {
  const { workspaceId, isReadOnly } = useDailyScreen();
  const { entidades } = useLineas();
  const { agregar } = useEntidades();
  const starter = useAtlasStarterTags(workspaceId, entities);
  const written = useMemo(() => {
    const tags = entidades.filter((entity) => tipoDe(entity) === 'entity');
    const find = nameFinder({
      people: [],
      orgs: [],
      projects: [],
      labels: tags.map(({ canonical_name }) => canonical_name),
    });
    return [...new Set(find(text).map(({ name }) => name))];
  }, [entidades, text]);

  const shown = (names: DetectedEntities['people']) =>
    nombresPorMostrar(nombresDe(names), resolution, respuestas);
  const groups = [
    { titulo: traducir('Personas'), tipo: 'person', nombres: shown(entities.people) },
    { titulo: traducir('Proyectos'), tipo: 'project', nombres: shown(entities.projects) },
    {
      titulo: traducir('Organizaciones'),
      tipo: 'organization',
      nombres: shown(entities.organizations),
    },
    { titulo: traducir('Etiquetas'), tipo: 'entity', nombres: written },
  ] as const;
  if (groups.every(({ nombres }) => nombres.length === 0)) return null;
  return (
    <>
      <AtlasStarterTagsCard starter={starter} soloPista />
      <SeccionDelPanel
        titulo="Atlas Tags"
        cuenta={groups.map(
          ({ tipo, nombres }, index) =>
            nombres.length > 0 && (
              <span key={tipo} style={{ color: COLORES[index] }}>
                {nombres.length}
              </span>
            ),
        )}
      >
        {!isClosed &&
          resolution.pending.map((pregunta) => (
            <DisambiguationCard
              key={pregunta.id}
              pregunta={pregunta}
              canCreate={!isReadOnly}
              onResponder={(respuesta) => {
                responder(pregunta, respuesta);
                // Whoever was picked is in the atlas already.
                if (respuesta !== 'skipped' && !('id' in respuesta)) {
                  void agregar({ name: respuesta.canonical_name, type: pregunta.type });
                }
              }}
            />
          ))}
        {groups.map((group) => (
          <TagGroup
            key={group.tipo}
            {...group}
            atlas={atlas}
            ocultos={ocultos}
            isClosed={isClosed}
          />
        ))}
      </SeccionDelPanel>
    </>
  );
}
