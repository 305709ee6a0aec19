/*
 * Shows an entity's folder without its recaps: a header, tabs by kind, a search field, the
 * subprojects and then the items. The folder is first split into its root document, which the
 * header opens, and the remaining items. Tab and search text are state of the section, and
 * visibleIn applies both to produce what the rows below receive. FolderRows keeps the open menu
 * separately, so opening one doesn't render the tabs and the search again.
 */
import { ChevronRight, Folder, FolderOpen } from 'lucide-react';
import { useState } from 'react';
import { entityTypeColors } from '../../../entities/colours';
import { ICONOS_DE_TIPO } from '../../../entities/types';
import { traducir } from '../../../i18n';
import { iconOfArtifact } from '../../../items/artifact';
import { LOOKS } from '../../../items/looks';
import type { CarpetaDeEntidad } from '../../../records/atlas';
import { type KnowledgeEntity, tipoDeEntidad } from '../../../records/entity';
import { Button } from '../../../ui/Button';
import { type Ancla, BarraDePestanas } from '../../../ui/kit';
import { SearchField } from '../../../ui/SearchField';
import { Spinner } from '../../../ui/Spinner';
import { useAtlasActions, useAtlasData, useAtlasHost } from '../../contexts';
import { EmptySection } from '../../pieces/EmptySection';
import { SectionHeader } from '../../pieces/SectionHeader';
import { SectionRow } from '../../pieces/SectionRow';
import { folderDateLabel } from '../dates';
import {
  FOLDER_KIND_TO_ITEM,
  FOLDER_LOOKS,
  folderItems,
  folderKindLabel,
  folderRootDoc,
  type KindedItem,
} from '../folder';
import { FiledRow } from './FiledRow';
import { FolderItemMenu } from './FolderItemMenu';
import styles from './filed.module.css';
import { useOpenItem } from './useOpenItem';
import { countsByKind, type KindFilter, placeOf, visibleIn } from './visible';

interface ProjectFolderSectionProps {
  /**
   * Gives the names by which the root document is found, and its type chooses between the wording
   * for projects and that for other entities.
   */
  entity: KnowledgeEntity;
  /**
   * Null leaves out the header and yields no items or subprojects, so the empty section stands
   * alone.
   */
  carpeta: CarpetaDeEntidad | null;
  cargando: boolean;
}

/** What is filed under an entity, but for its recaps. */
export function ProjectFolderSection({ entity, carpeta, cargando }: ProjectFolderSectionProps) {
  const { onNavigateToDocument } = useAtlasHost();
  const [kind, setKind] = useState<KindFilter>('todo');
  const [search, setSearch] = useState('');
  const esProyecto = tipoDeEntidad(entity) === 'project';
  // Looked up by the canonical name first and then by the aliases in their order. Null if no root
  // document bears any of them, and then the header has no button.
  const root = folderRootDoc(carpeta, entity.canonical_name, entity.aliases);
  // The root is the folder itself, so it is neither listed nor counted. With four docs, one of
  // them the root, two files and three recaps, the header says 5.
  const items = folderItems(carpeta, root, ['recaps']);
  const subprojects = carpeta?.subproyectos ?? [];
  const kinds = countsByKind(items);
  const shown = visibleIn(items, subprojects, kind, search);
  return (
    <section>
      {carpeta && (
        <SectionHeader
          titulo={traducir('Memoria')}
          n={items.length}
          Icono={LOOKS.document.Icono}
          color={LOOKS.document.color}
          accion={
            <>
              {cargando && <Spinner size="xs" />}
              {root && (
                <Button
                  size="sm"
                  variant="quiet"
                  icon={<FolderOpen size={13} />}
                  title={traducir('Abrir la carpeta en Memoria')}
                  onClick={() => onNavigateToDocument(root.id)}
                >
                  {traducir('Abrir en Memoria')}
                </Button>
              )}
            </>
          }
        />
      )}
      {items.length + subprojects.length === 0 ? (
        <NothingFiled esProyecto={esProyecto} cargando={cargando && !carpeta} />
      ) : (
        <>
          <div className={styles.tools}>
            {kinds.length > 1 && (
              <BarraDePestanas<KindFilter>
                etiqueta={traducir('Qué se muestra')}
                value={kind}
                onChange={setKind}
                tabs={[
                  { key: 'todo', label: traducir('Todo'), count: items.length },
                  ...kinds.map(({ kind: key, count }) => ({
                    key,
                    count,
                    label: folderKindLabel(key),
                    icon: FOLDER_LOOKS[key].Icono,
                  })),
                ]}
              />
            )}
            <div className={styles.search}>
              <SearchField
                value={search}
                onChange={setSearch}
                label={
                  esProyecto ? traducir('Buscar en el proyecto…') : traducir('Buscar un documento…')
                }
                clears
                onKeyDown={(event) => {
                  // With nothing typed, Escape is left to whatever listens further up.
                  if (event.key !== 'Escape' || !search) return;
                  // The press that clears the search must not reach handlers above, which could
                  // act on the same Escape.
                  event.stopPropagation();
                  setSearch('');
                }}
              />
            </div>
          </div>
          <Subprojects subprojects={shown.subprojects} />
          <FolderRows
            entity={entity}
            items={shown.items}
            isFirst={shown.subprojects.length === 0}
          />
          {shown.items.length + shown.subprojects.length === 0 && (
            <p className={styles.nothing}>{traducir('Nada con ese nombre en la carpeta.')}</p>
          )}
        </>
      )}
    </section>
  );
}

/**
 * The loading state is passed in as true only while there is no folder yet; reloading a folder
 * that is known to be empty keeps the text.
 */
function NothingFiled({ esProyecto, cargando }: { esProyecto: boolean; cargando: boolean }) {
  const { canWrite } = useAtlasHost();
  // Those who can't write get impersonal sentences, as they can't tag anything themselves.
  const deProyecto = canWrite
    ? traducir(
        'Lo que etiquetes con este proyecto, o lo que guardes adentro de un documento que se llame igual, aparece acá.',
      )
    : traducir(
        'Lo que se etiquete con este proyecto, o se guarde adentro de un documento que se llame igual, aparece acá.',
      );
  const deOtra = canWrite
    ? traducir('Cuando etiquetes un documento con esta ficha, aparece acá.')
    : traducir('Los documentos que se etiqueten con esta ficha aparecen acá.');
  return (
    <EmptySection
      Icono={Folder}
      cargando={cargando}
      titulo={
        esProyecto
          ? traducir('La carpeta está vacía')
          : traducir('Todavía no hay documentos con esta etiqueta.')
      }
      texto={esProyecto ? deProyecto : deOtra}
    />
  );
}

/**
 * Plain SectionRows instead of FiledRows: a subproject can be opened, but from here it can't be
 * dragged and has no options. Its recap count is left out at 0.
 */
function Subprojects({ subprojects }: { subprojects: CarpetaDeEntidad['subproyectos'] }) {
  const { entityById } = useAtlasData();
  const { onSelectEntity } = useAtlasActions();
  const { Icono: RecapIcon, color: recapColor } = LOOKS.recap;
  return subprojects.map(({ id, nombre, recaps }, index) => (
    <SectionRow
      key={id}
      titulo={nombre}
      Icono={ICONOS_DE_TIPO.project}
      color={entityTypeColors.project}
      title={traducir('Abrir el subproyecto')}
      primera={index === 0}
      estiloTitulo={{ fontWeight: 650, color: entityTypeColors.project }}
      onClick={() => {
        // The map is looked up by text, so a numeric id such as 12 has to become '12' to be found.
        const entity = entityById.get(String(id));
        // A subproject that isn't among the loaded entities has nothing to select, and the click
        // does nothing.
        if (entity) onSelectEntity(entity);
      }}
      derecha={
        <span className={styles.end}>
          {recaps > 0 && (
            <>
              <RecapIcon size={12} color={recapColor} aria-label={traducir('Recaps')} /> {recaps}
            </>
          )}
          <ChevronRight size={14} aria-hidden="true" />
        </span>
      }
    />
  ));
}

interface FolderRowsProps {
  entity: KnowledgeEntity;
  items: readonly KindedItem[];
  /**
   * False when subprojects stand above, so that the first item isn't styled as the top row of the
   * list.
   */
  isFirst: boolean;
}

function FolderRows({ entity, items, isFirst }: FolderRowsProps) {
  const { workspaceId } = useAtlasHost();
  // Clicking a row and choosing to open it from the menu run the same function.
  const open = useOpenItem();
  const [menu, setMenu] = useState<{ ancla: Ancla; item: KindedItem } | null>(null);
  return (
    <>
      {items.map((item, index) => {
        // `tipo` is the kind of folder list it came from, `tipo_artefacto` what the item calls
        // itself. The key joins kind and id because a document and a clip may share a number. The
        // artifact's icon is spread after the general look, so it wins over it.
        const { tipo, tipo_artefacto, id, nombre } = item;
        // Null when the place would only repeat the item's or the entity's name. In the folder of
        // Portal, an item kept in 'Portal' gets no second line, while one kept in 'Notas' shows
        // 'Notas'.
        const place = placeOf(item, entity.canonical_name);
        return (
          <FiledRow
            key={`${tipo} ${id}`}
            {...FOLDER_LOOKS[tipo]}
            {...(tipo_artefacto && { Icono: iconOfArtifact(tipo_artefacto) })}
            titulo={nombre || traducir('(sin título)')}
            apoyo={
              place && (
                <span className={styles.inside}>
                  <Folder size={11} aria-hidden="true" /> {place}
                </span>
              )
            }
            fecha={folderDateLabel(item.fecha)}
            primera={isFirst && index === 0}
            onAbrir={() => open(item)}
            concepto={{
              tipo: FOLDER_KIND_TO_ITEM[tipo],
              id,
              workspace_id: workspaceId,
              titulo: nombre,
            }}
            arrastra="archivo"
            isMenuOpen={menu?.item === item}
            onMenu={(ancla) => setMenu({ ancla, item })}
          />
        );
      })}
      <FolderItemMenu entity={entity} menu={menu} onAbrir={open} onCerrar={() => setMenu(null)} />
    </>
  );
}
