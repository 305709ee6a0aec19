import { traducir } from '../../i18n';
import { LOOKS } from '../../items/looks';
import type { CarpetaDeEntidad, FolderItem } from '../../records/atlas';
import { claveSinAcentos } from '../../records/names';

/** The kinds that lie in an entity's folder, in the order in which they are shown. */
export const FOLDER_KINDS = [
  'docs',
  'recaps',
  'canvas',
  'archivos',
  'artefactos',
  'clips',
] as const;

export type FolderKind = (typeof FOLDER_KINDS)[number];

export const FOLDER_LOOKS = {
  docs: LOOKS.document,
  recaps: LOOKS.recap,
  canvas: LOOKS.canvas,
  archivos: LOOKS.file,
  artefactos: LOOKS.artifact,
  clips: LOOKS.clip,
} satisfies Record<FolderKind, object>;

/** As what each is dragged and moved. */
export const FOLDER_KIND_TO_ITEM = {
  docs: 'documento',
  recaps: 'recap',
  canvas: 'canvas',
  archivos: 'archivo',
  artefactos: 'artefacto',
  clips: 'clip',
} as const satisfies Record<FolderKind, string>;

export const folderKindLabel = (kind: FolderKind): string =>
  ({
    docs: traducir('Docs'),
    recaps: traducir('Recaps'),
    canvas: 'Canvas',
    archivos: traducir('Archivos'),
    artefactos: traducir('Artefactos'),
    clips: traducir('Clips'),
  })[kind];

/** One thing of the folder, with its kind. What it calls its own kind is `tipo_artefacto`. */
export type KindedItem = Omit<FolderItem, 'tipo'> & {
  tipo: FolderKind;
  tipo_artefacto?: string | undefined;
};

/** The document that is the folder itself: it bears the entity's name, or else another one that it has. */
export function folderRootDoc(
  folder: CarpetaDeEntidad | null,
  name: string | null | undefined,
  aliases: readonly string[] = [],
): FolderItem | null {
  const called = [name, ...aliases].map(claveSinAcentos);
  const roots = folder?.docs.filter(({ raiz }) => raiz) ?? [];
  const found = called.flatMap(
    (key) => roots.find((doc) => claveSinAcentos(doc.nombre) === key) ?? [],
  );
  return found[0] ?? null;
}

export const folderItems = (
  folder: CarpetaDeEntidad | null,
  root: FolderItem | null,
  without: readonly FolderKind[] = [],
): KindedItem[] =>
  FOLDER_KINDS.filter((kind) => folder && !without.includes(kind)).flatMap((kind) =>
    (folder?.[kind] ?? [])
      .filter(({ id }) => kind !== 'docs' || id !== root?.id)
      .map((item) => ({ ...item, tipo: kind, tipo_artefacto: item.tipo })),
  );

export const folderItemCount = (
  folder: CarpetaDeEntidad | null,
  name: string | null | undefined,
  without?: readonly FolderKind[],
  aliases?: readonly string[],
): number => folderItems(folder, folderRootDoc(folder, name, aliases), without).length;
