import { traducir } from '../../i18n';
import {
  DEFAULT_DOC_STRUCTURE,
  type DocKind,
  docTemplatesFor,
  MAX_CUSTOM_DOC_TEMPLATES,
} from '../../records/docTemplates';
import {
  type ClaseDePlantilla,
  ElegirPlantilla,
  useSaveTemplates,
  useWorkspaceSettings,
} from '../templates';

/** The kinds of document that a workspace writes itself. */
export const TIPOS: ClaseDePlantilla = {
  maximo: MAX_CUSTOM_DOC_TEMPLATES,
  prefijo: 'doc_',
  ejemplo: DEFAULT_DOC_STRUCTURE.split('\n\n')
    .map((part) => traducir(part))
    .join('\n\n'),
  lineas: 16,
  instruccion: {
    explicacion: traducir(
      '— se precarga en el campo de abajo al elegir este tipo, y la podés editar antes de generar. Es el tono y el foco; la estructura ya está arriba.',
    ),
    ejemplo: traducir(
      'Ej: Tono ejecutivo. Enfocate en riesgos y en lo que bloquea. Nada de relato cronológico.',
    ),
  },
  textos: {
    propia: traducir('Tipo propio de este workspace.'),
    nueva: traducir('Nuevo tipo'),
    invitacion: traducir('Escribí tu propia estructura.'),
    editar: traducir('Editar tipo'),
    eliminar: traducir('Eliminar tipo'),
    editor: {
      nueva: traducir('Nuevo tipo de documento'),
      editar: traducir('Editar tipo de documento'),
      guardar: traducir('Guardar tipo'),
      nombre: traducir('Nombre — ej: Informe para el cliente'),
    },
  },
};

interface DocTypesProps {
  selected: string;
  onSelect: (kind: DocKind) => void;
}

/** The kinds of document to choose among; a workspace adds its own. */
export function DocTypes({ selected, onSelect }: DocTypesProps) {
  const kinds = docTemplatesFor(useWorkspaceSettings());
  const save = useSaveTemplates(
    'doc_templates',
    traducir('No se pudo guardar el tipo de documento.'),
  );
  return (
    <ElegirPlantilla
      clase={TIPOS}
      plantillas={kinds}
      elegida={selected}
      onElegir={onSelect}
      onGuardar={save}
    />
  );
}
