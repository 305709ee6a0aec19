import { Pencil, Plus, Trash2 } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { traducir } from '../../i18n';
import { type TemplateDraft, withTemplate } from '../../records/ownTemplates';
import type { DocTemplate } from '../../records/workspace';
import { classes } from '../../ui/classes';
import {
  type CampoDeInstruccion,
  EditorDePlantilla,
  type TextosDeEditor,
} from './EditorDePlantilla';
import { TarjetaDeOpcion } from './TarjetaDeOpcion';
import styles from './templates.module.css';

/** A way to write something. Those that come with the application have their text in Spanish. */
export interface Plantilla extends Partial<DocTemplate> {
  id: string;
  label: string;
  description?: string;
  /** Made in this workspace, with a structure of its own. */
  custom?: true;
}

export interface ClaseDePlantilla {
  /** How many of its own a workspace keeps. */
  maximo: number;
  /** What the id of a new one begins with. */
  prefijo: string;
  /** The structure that a new one begins with. */
  ejemplo: string;
  instruccion?: CampoDeInstruccion;
  /** How many of the structure show at once. */
  lineas?: number;
  textos: {
    /** Of a template that the workspace made. */
    propia: string;
    nueva: string;
    invitacion: string;
    editar: string;
    eliminar: string;
    editor: TextosDeEditor;
  };
}

interface ElegirPlantillaProps<Kind extends Plantilla> {
  clase: ClaseDePlantilla;
  plantillas: readonly Kind[];
  elegida?: string;
  /** The one to go on with where the chosen one is deleted; the first, unless said. */
  porDefecto?: string;
  /** Where nothing is to be chosen, a card opens its template. */
  onElegir?: (plantilla: Kind) => void;
  /** Gets all that the workspace has of its own. Answers false where it couldn't keep them. */
  onGuardar: (propias: DocTemplate[]) => unknown;
}

/** Templates to choose among, or only to write; a workspace adds its own. */
export function ElegirPlantilla<Kind extends Plantilla>({
  clase,
  plantillas,
  elegida,
  porDefecto,
  onElegir,
  onGuardar,
}: ElegirPlantillaProps<Kind>) {
  const { textos, maximo: most, prefijo: prefix, ejemplo } = clase;
  const [draft, setDraft] = useState<TemplateDraft | null>(null);
  const own = plantillas.filter((each): each is Kind & DocTemplate => each.custom === true);

  const edit = ({ id, label, structure, instruction }: TemplateDraft) =>
    setDraft({ id, label, instruction, structure: structure || ejemplo });

  async function keep(written: TemplateDraft) {
    const saved = withTemplate(own, written, { most, prefix, before: draft ?? {} });
    // What couldn't be kept stays open, with all that was written.
    if (!saved || (await onGuardar(saved.list.map(asStored))) === false) return false;
    setDraft(null);
    const kept = saved.list.find(({ id }) => id === saved.id);
    if (kept) onElegir?.({ ...kept, custom: true } as DocTemplate & Kind);
    return true;
  }

  function remove(plantilla: Kind) {
    const next = plantillas.find(({ id }) => id === porDefecto) ?? plantillas[0];
    if (plantilla.id === elegida && next) onElegir?.(next);
    void onGuardar(own.filter(({ id }) => id !== plantilla.id).map(asStored));
  }

  return (
    <div className={styles.cards}>
      {plantillas.map((plantilla) => {
        const { id, emoji, label, description = textos.propia, custom } = plantilla;
        return (
          <div key={id} className={styles.box}>
            <TarjetaDeOpcion
              elegida={onElegir && id === elegida}
              onElegir={() => (onElegir ?? edit)(plantilla)}
              titulo={
                <>
                  <span aria-hidden="true">{emoji}</span>{' '}
                  <span>{custom ? label : traducir(label)}</span>
                </>
              }
              ayuda={traducir(description)}
            />
            {custom && (
              <span className={styles.tools}>
                <Tool label={textos.editar} onClick={() => edit(plantilla)}>
                  <Pencil size={12} />
                </Tool>
                <Tool label={textos.eliminar} onClick={() => remove(plantilla)}>
                  <Trash2 size={12} />
                </Tool>
              </span>
            )}
          </div>
        );
      })}
      {own.length < most && (
        <button type="button" className={classes(styles.card, styles.new)} onClick={() => edit({})}>
          <strong>
            <Plus size={13} /> {textos.nueva}
          </strong>
          <span className={styles.help}>{textos.invitacion}</span>
        </button>
      )}
      {draft && (
        <EditorDePlantilla
          draft={draft}
          prefijo={prefix}
          textos={textos.editor}
          instruccion={clase.instruccion}
          lineas={clase.lineas}
          onSave={keep}
          onClose={() => setDraft(null)}
        />
      )}
    </div>
  );
}

const asStored = ({ id, label, structure, instruction, emoji }: DocTemplate): DocTemplate => ({
  id,
  label,
  structure,
  instruction,
  emoji,
});

interface ToolProps {
  label: string;
  onClick: () => void;
  children: ReactNode;
}

const Tool = ({ label, ...button }: ToolProps) => (
  <button type="button" title={label} aria-label={label} className={styles.tool} {...button} />
);
