import { useId } from 'react';
import { traducir } from '../../i18n';
import { type ClaseDePlantilla, ElegirPlantilla, type Plantilla } from '../../items/templates';
import { customRecapTemplates } from '../../recaps/styles';
import { customDocTemplates } from '../../records/docTemplates';
import type { DocTemplate, WorkspaceSettings } from '../../records/workspace';
import { PLANTILLAS_DE_DOCUMENTO, PLANTILLAS_DE_RECAP } from './kinds';
import styles from './RecapsDocsTab.module.css';

interface RecapsDocsTabProps {
  settings: WorkspaceSettings;
  /** The dialog keeps it until it is saved. */
  onChange: (changed: Partial<WorkspaceSettings>) => void;
}

/** What the AI writes the recaps and documents of the workspace like. */
export const RecapsDocsTab = ({ settings, onChange }: RecapsDocsTabProps) => (
  <>
    <Plantillas
      titulo={traducir('Plantillas de summary recaps')}
      ayuda={traducir(
        'La estructura con la que querés que se escriban tus resúmenes de recap. Se elige al resumir una grabación, junto a las que vienen por defecto.',
      )}
      clase={PLANTILLAS_DE_RECAP}
      plantillas={customRecapTemplates({ settings })}
      onGuardar={(recap_templates) => onChange({ recap_templates })}
    />
    <Plantillas
      titulo={traducir('Plantillas de generación de documento')}
      ayuda={traducir(
        'La estructura con la que querés que se escriban los documentos que genera la IA a partir de un árbol. Se eligen en el editor, junto a las cuatro que vienen por defecto. Cada una puede traer su propia instrucción, que se precarga al elegirla y podés editar antes de generar.',
      )}
      clase={PLANTILLAS_DE_DOCUMENTO}
      plantillas={customDocTemplates(settings).map((template) => ({
        ...template,
        description: template.instruction?.trim() ? traducir('Con instrucción propia.') : undefined,
      }))}
      onGuardar={(doc_templates) => onChange({ doc_templates })}
    />
  </>
);

interface PlantillasProps {
  titulo: string;
  ayuda: string;
  clase: ClaseDePlantilla;
  plantillas: readonly Plantilla[];
  onGuardar: (propias: DocTemplate[]) => void;
}

function Plantillas({ titulo, ayuda, ...templates }: PlantillasProps) {
  const id = useId();
  const { clase, plantillas } = templates;
  return (
    <section aria-labelledby={id} className={styles.section}>
      <header>
        <h3 id={id}>{titulo}</h3>
        <span>{traducir('{{n}} de {{total}}', { n: plantillas.length, total: clase.maximo })}</span>
      </header>
      <p>{ayuda}</p>
      <ElegirPlantilla {...templates} />
    </section>
  );
}
