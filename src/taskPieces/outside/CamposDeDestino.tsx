import { Lock } from 'lucide-react';
import { useState } from 'react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import { direccionSegura } from '../../platform/safeAddress';
import type { Herramienta, RelatedEntities, ScreenTask } from '../../records/task';
import { DialogoDeConfirmacion } from '../../ui/kit';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import { SeccionDelEditor } from '../editor/piezas';
import { esDestino, NINGUNO } from './destinos';
import styles from './outside.module.css';
import type { CampoDeDestino, DestinosDeTarea } from './useDestinos';

const TEXTOS = {
  clickup: {
    etiqueta: traducir('Lista de ClickUp'),
    buscar: traducir('Buscar lista…'),
    bloqueado: traducir('Sincronizada — ClickUp no permite mover la task de lista'),
    nota: traducir(
      'Cambiar la lista mueve la tarea en ClickUp. Allá pasa al estado que más se parezca de la lista nueva.',
    ),
    mensaje: [
      traducir(
        'La tarea pasa a la otra lista de ClickUp, con sus subtareas, comentarios y adjuntos.',
      ),
    ],
  },
  jira: {
    etiqueta: traducir('Proyecto de Jira'),
    buscar: traducir('Buscar proyecto…'),
    bloqueado: traducir('Sincronizada con Jira'),
    nota: traducir(
      'Cambiar el proyecto mueve el issue en Jira (conserva el historial; cambia la key).',
    ),
    mensaje: [
      traducir('Mover esta tarea a otro proyecto de Jira mueve el issue allá.'),
      traducir(
        'Se conservan el historial y los comentarios; cambia la key (ABC-12 pasa a ser XYZ-3).',
      ),
      traducir('Jira pide el permiso «Make bulk changes» para moverlo.'),
    ],
  },
} satisfies Record<Herramienta, Record<string, string | string[]>>;

interface CamposDeDestinoProps {
  destinos: DestinosDeTarea;
  task: ScreenTask | null;
  soloLectura: boolean;
  /** Gets what of the task's relations changes with a choice. */
  onCambiar: (related: RelatedEntities) => void;
}

/** The ClickUp list or Jira project that a task lives in, or is to be created in. */
export function CamposDeDestino({ destinos, task, soloLectura, onCambiar }: CamposDeDestinoProps) {
  const [asking, setAsking] = useState<{ herramienta: Herramienta; value: string } | null>(null);
  const choose = (herramienta: Herramienta, value: string) =>
    onCambiar(destinos.elegir(herramienta, value));
  const onChange = ({ herramienta, esOrigen, valor }: CampoDeDestino, value: string) => {
    if (!esOrigen) choose(herramienta, value);
    else if (esDestino(value) && value !== valor) setAsking({ herramienta, value });
  };
  return (
    <>
      {destinos.campos.map((campo) => (
        <SelectorDeListaExterna
          key={campo.herramienta}
          campo={campo}
          task={task}
          soloLectura={soloLectura}
          onChange={(value) => onChange(campo, value)}
        />
      ))}
      <DialogoDeConfirmacion
        isOpen={asking !== null}
        title={traducir('¿Mover la tarea?')}
        message={
          asking && TEXTOS[asking.herramienta].mensaje.map((line) => <p key={line}>{line}</p>)
        }
        confirmLabel={traducir('Mover')}
        onCancel={() => setAsking(null)}
        onConfirm={() => {
          if (asking) choose(asking.herramienta, asking.value);
          setAsking(null);
        }}
      />
    </>
  );
}

interface SelectorDeListaExternaProps {
  campo: CampoDeDestino;
  task: ScreenTask | null;
  soloLectura: boolean;
  onChange: (value: string) => void;
}

function SelectorDeListaExterna({
  campo: { herramienta, opciones, valor, esOrigen },
  task,
  soloLectura,
  onChange,
}: SelectorDeListaExternaProps) {
  const { theme } = useTheme();
  const { etiqueta, buscar, bloqueado, nota } = TEXTOS[herramienta];
  const issue = herramienta === 'jira' ? task?.related_entities?.jira_issue : undefined;
  const address = issue && direccionSegura(issue.url);
  return (
    <SeccionDelEditor titulo={etiqueta}>
      <div className={styles.field}>
        <SelectorDeOpciones
          theme={theme}
          etiqueta={etiqueta}
          buscar={buscar}
          opciones={[
            { id: NINGUNO, label: traducir('Ninguna (solo Quorvanelle)') },
            ...opciones.map(({ external_id: id, name: label, space_name }) => ({
              id,
              label,
              detalle: space_name || undefined,
            })),
          ]}
          valor={valor ?? NINGUNO}
          iconoFijo={
            soloLectura ? (
              <Lock size={12} />
            ) : (
              <MarcaDeHerramienta herramienta={herramienta} size={13} />
            )
          }
          umbral={0}
          disabled={soloLectura}
          title={soloLectura ? bloqueado : undefined}
          ancho="min(340px, 100%)"
          onChange={(value) => onChange(value || NINGUNO)}
        />
        {esOrigen && !soloLectura && (
          <p>
            {issue?.key && (
              <>
                {address ? (
                  <a href={address} target="_blank" rel="noopener noreferrer">
                    {issue.key}
                  </a>
                ) : (
                  issue.key
                )}
                {' · '}
              </>
            )}
            {nota}
          </p>
        )}
      </div>
    </SeccionDelEditor>
  );
}
