import { type ReactNode, useId } from 'react';
import { traducir } from '../../i18n';
import { ElegirPlantilla } from '../../items/templates';
import { customRecapTemplates } from '../../recaps/styles';
import { customDocTemplates } from '../../records/docTemplates';
import type { WorkspaceSettings } from '../../records/workspace';
import { PLANTILLAS_DE_DOCUMENTO, PLANTILLAS_DE_RECAP } from './kinds';
import styles from './RecapsDocsTab.module.css';

interface RecapsDocsTabProps {
  settings: WorkspaceSettings;
  /** The dialog keeps it until it is saved. */
  onChange: (changed: Partial<WorkspaceSettings>) => void;
}

/** What the AI writes the recaps and documents of the workspace like. */
export function RecapsDocsTab({ settings, onChange }: RecapsDocsTabProps) {
  const ofRecaps = customRecapTemplates({ settings });
  const ofDocuments = customDocTemplates(settings).map((template) => ({
    ...template,
    description: template.instruction?.trim() ? traducir('Con instrucción propia.') : undefined,
  }));
  return (
    <>
      <Seccion
        titulo={traducir('Plantillas de summary recaps')}
        cuantas={ofRecaps.length}
        maximo={PLANTILLAS_DE_RECAP.maximo}
        ayuda={traducir(
          'La estructura con la que querés que se escriban tus resúmenes de recap. Se elige al resumir una grabación, junto a las que vienen por defecto.',
        )}
      >
        <ElegirPlantilla
          clase={PLANTILLAS_DE_RECAP}
          plantillas={ofRecaps}
          onGuardar={(recap_templates) => onChange({ recap_templates })}
        />
      </Seccion>
      <Seccion
        titulo={traducir('Plantillas de generación de documento')}
        cuantas={ofDocuments.length}
        maximo={PLANTILLAS_DE_DOCUMENTO.maximo}
        ayuda={traducir(
          'La estructura con la que querés que se escriban los documentos que genera la IA a partir de un árbol. Se eligen en el editor, junto a las cuatro que vienen por defecto. Cada una puede traer su propia instrucción, que se precarga al elegirla y podés editar antes de generar.',
        )}
      >
        <ElegirPlantilla
          clase={PLANTILLAS_DE_DOCUMENTO}
          plantillas={ofDocuments}
          onGuardar={(doc_templates) => onChange({ doc_templates })}
        />
      </Seccion>
    </>
  );
}

interface SeccionProps {
  titulo: string;
  cuantas: number;
  maximo: number;
  ayuda: string;
  children: ReactNode;
}

function Seccion({ titulo, cuantas, maximo, ayuda, children }: SeccionProps) {
  const id = useId();
  return (
    <section aria-labelledby={id} className={styles.section}>
      <header>
        <h3 id={id}>{titulo}</h3>
        <span>{traducir('{{n}} de {{total}}', { n: cuantas, total: maximo })}</span>
      </header>
      <p>{ayuda}</p>
      {children}
    </section>
  );
}
