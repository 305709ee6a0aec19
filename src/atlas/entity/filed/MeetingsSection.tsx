/*
 * Lists an entity's meetings as draggable rows and shares one RecapMenu among them. The meetings
 * come in as a prop and are never changed here; useMoves keeps a separate map of what is happening
 * to each recap, and the list is filtered and decorated from that. The menu reports its progress
 * through `lista`, which writes to the map, and the next render hides a row or gives it a spinner.
 */
import { useState } from 'react';
import { traducir } from '../../../i18n';
import { LOOKS } from '../../../items/looks';
import { type FilaDeRecap, RecapMenu, type RecapMenuProps } from '../../../items/menu';
import { useArchivar } from '../../../items/move/useArchivar';
import type { CarpetaDeEntidad } from '../../../records/atlas';
import type { KnowledgeEntity } from '../../../records/entity';
import type { Meeting } from '../../../records/meeting';
import { Spinner } from '../../../ui/Spinner';
import { useAtlasHost } from '../../contexts';
import { EmptySection } from '../../pieces/EmptySection';
import { SectionHeader } from '../../pieces/SectionHeader';
import { meetingDateLabel } from '../dates';
import { FiledRow } from './FiledRow';
import styles from './filed.module.css';
import { quitarDe } from './quitarDe';

interface MeetingsSectionProps {
  entity: KnowledgeEntity;
  /**
   * Read just to learn whether a recap is tagged. While this is null, or doesn't list the recap,
   * the recap counts as tagged, because only an explicit `false` in etiquetado says otherwise.
   */
  carpeta: CarpetaDeEntidad | null;
  /** The latest first. */
  reuniones: readonly Meeting[];
  cargando: boolean;
}

/** The recaps in which an entity takes part. */
export function MeetingsSection({ entity, carpeta, reuniones, cargando }: MeetingsSectionProps) {
  const { onNavigateToRecap, canWrite } = useAtlasHost();
  const { quitar } = useArchivar();
  const own = { id: entity.id, nombre: entity.canonical_name };
  /** Some only lie in the folder of that name. */
  const isFiled = ({ id }: FilaDeRecap) =>
    carpeta?.recaps.find((recap) => recap.id === id)?.etiquetado !== false;
  // One value for the whole section, so at most one row has its options open; the row is
  // recognised by the recap's id.
  const [menu, setMenu] = useState<RecapMenuProps['menu']>(null);
  const { moving, lista } = useMoves();
  // Recaps marked 'here' stay visible with a spinner, and those marked 'away' drop out. With three
  // meetings and one away the header counts 2; if the only meeting is away, the empty section
  // shows.
  const shown = reuniones.filter(({ id }) => moving.get(id) !== 'away');
  const { Icono, color } = LOOKS.recap;
  return (
    <section>
      {shown.length === 0 ? (
        <EmptySection
          Icono={Icono}
          cargando={cargando}
          titulo={traducir('Todavía no hay reuniones con esta etiqueta.')}
          texto={
            canWrite
              ? traducir(
                  'Cuando grabes o subas una reunión donde aparezca esta ficha, la vas a ver acá con su resumen.',
                )
              : traducir('Las reuniones donde aparezca esta ficha se ven acá con su resumen.')
          }
        />
      ) : (
        <SectionHeader
          Icono={Icono}
          color={color}
          titulo={traducir('Reuniones')}
          n={shown.length}
        />
      )}
      {shown.map((recap, index) => {
        const { id, summary } = recap;
        // `||` rather than `??`, so that an empty name gets the general title too.
        const titulo = recap.name || traducir('Recap');
        return (
          <FiledRow
            key={id}
            Icono={Icono}
            color={color}
            titulo={titulo}
            apoyo={summary && <p className={styles.excerpt}>{summary}</p>}
            fecha={meetingDateLabel(recap)}
            primera={index === 0}
            onAbrir={() => onNavigateToRecap(id)}
            concepto={conceptOf(recap)}
            arrastra="recap"
            etiquetaDeOpciones={traducir('Opciones del recap')}
            isMenuOpen={menu?.recap.id === id}
            onMenu={(ancla) => setMenu({ ancla, recap })}
            derecha={moving.has(id) && <Spinner size="xs" label={traducir('Guardando…')} />}
          />
        );
      })}
      <RecapMenu
        menu={menu}
        lista={lista}
        onCerrar={() => setMenu(null)}
        otras={
          menu && canWrite && isFiled(menu.recap)
            ? [quitarDe(own.nombre, () => quitar(conceptOf(menu.recap), own))]
            : []
        }
        on={menu ? { abrir: () => onNavigateToRecap(menu.recap.id) } : {}}
      />
    </section>
  );
}

/**
 * Dragging a recap and taking it off the entity both describe it through this, so the two agree on
 * its title and workspace.
 */
const conceptOf = ({ id, workspace_id, name }: FilaDeRecap) => ({
  tipo: 'recap',
  id,
  workspace_id,
  titulo: name || traducir('Recap'),
});

/** Which recaps are being filed elsewhere, or are on their way to another workspace. */
function useMoves() {
  // A recap that isn't in the map is at rest.
  const [moving, setMoving] = useState<ReadonlyMap<number, 'here' | 'away'>>(new Map());
  // The updater form starts from the latest map, so two recaps changing in quick succession don't
  // undo each other's mark.
  const move = (id: number, where: 'here' | 'away' | null) =>
    setMoving((before) => {
      // React compares state by reference: changing the old map in place would not cause a render.
      const now = new Map(before);
      if (where) now.set(id, where);
      else now.delete(id);
      return now;
    });
  return {
    moving,
    lista: {
      // For recap 5, `guardando: true` sets 'here' and shows the spinner; a later patch without it
      // removes the mark.
      parchear: (id, { guardando }) => move(id, guardando ? 'here' : null),
      // Unlike the `quitar` of useArchivar, this saves nothing: it only hides the row.
      quitar: (id) => move(id, 'away'),
      // Dropping the mark is enough to bring a hidden row back to its old position, since the
      // meetings themselves were never touched.
      volver: ({ id }) => move(id, null),
    } satisfies RecapMenuProps['lista'],
  };
}
