import { traducir } from '../../i18n';
import { ElegirPlantilla } from '../../items/templates';
import { Field, TextArea } from '../../ui/Field';
import styles from '../Settings.module.css';
import type { WorkspaceDraft } from '../useWorkspaceDraft';
import { ESTRUCTURA_POR_DEFECTO, ESTRUCTURAS, plantillasDeDigest } from './structures';

interface EstructuraDelDigestProps {
  draft: WorkspaceDraft;
  /** The instructions that the server has. */
  stored: string;
}

/** What the digests of a workspace are written like. */
export function EstructuraDelDigest({ draft, stored }: EstructuraDelDigestProps) {
  const { settings, change, instructions, setInstructions } = draft;
  return (
    <>
      <section className={styles.group}>
        <h3>{traducir('Estructura del digest')}</h3>
        <ElegirPlantilla
          clase={ESTRUCTURAS}
          plantillas={plantillasDeDigest(settings)}
          elegida={settings.report_template_id ?? ESTRUCTURA_POR_DEFECTO}
          onElegir={({ id }) => change({ report_template_id: id })}
          onGuardar={(report_templates) => change({ report_templates })}
        />
      </section>
      <Field
        label={traducir('Instrucciones adicionales')}
        hint={traducir(
          'La estructura define la forma; esto ajusta el foco. Se guarda con el botón Guardar.',
        )}
      >
        <TextArea
          rows={3}
          placeholder={traducir(
            'Ej: Enfocate en temas de producto y tecnología. Incluí siempre una sección de OKRs del trimestre…',
          )}
          value={instructions ?? stored}
          onChange={({ target }) => setInstructions(target.value, stored)}
        />
      </Field>
    </>
  );
}
