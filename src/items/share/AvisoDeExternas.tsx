import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { entreComillas, traducir } from '../../i18n';
import type { ResumenDeExternas } from '../../records/sharing';
import { nombreDeHerramienta, nombresDeHerramientas } from '../../taskPieces/tools';
import { Button } from '../../ui/Button';
import { Checkbox } from '../../ui/Field';
import styles from './Compartir.module.css';

interface AvisoDeExternasProps {
  resumen: ResumenDeExternas | null;
  /** The checkbox, for a board that nobody has yet. */
  confirmado: boolean;
  onConfirmado: (confirmed: boolean) => void;
  yaCompartido: boolean;
  onConfirmarAhora: () => void;
  onSinExternas: (without: boolean) => void;
  ocupado: boolean;
}

/** Tells a board's owner that others will see tasks of ClickUp or Jira, and asks what to do. */
export function AvisoDeExternas({
  resumen,
  confirmado,
  onConfirmado,
  yaCompartido,
  onConfirmarAhora,
  onSinExternas,
  ocupado,
}: AvisoDeExternasProps) {
  if (resumen?.sinExternas) {
    return (
      <p className={styles.help}>
        {traducir('Las tareas de ClickUp y Jira no se incluyen en este tablero.')}{' '}
        <button
          type="button"
          className={styles.textLink}
          disabled={ocupado}
          onClick={() => onSinExternas(false)}
        >
          {traducir('Incluirlas')}
        </button>
      </p>
    );
  }
  if (!resumen?.hay) return null;

  const herramientas = nombresDeHerramientas(resumen.herramientas);
  const cuantas = cuantasEntran(resumen);
  return (
    <div className={styles.warning}>
      <p>
        {resumen.herramientas.map((tool) => (
          <MarcaDeHerramienta key={tool} herramienta={tool} size={14} style={{ marginRight: 6 }} />
        ))}
        <strong>
          {traducir('Este tablero trae tareas de {{herramientas}}', { herramientas })}
        </strong>
      </p>
      {cuantas && <p>{traducir('Hoy entran {{cuantas}}.', { cuantas })}</p>}
      {resumen.entidades.length > 0 && (
        <p>
          {traducir(
            'Y sus condiciones usan {{lista}}, así que las tareas nuevas de ahí van a entrar solas.',
            { lista: resumen.entidades.map(nombrada).join(', ') },
          )}
        </p>
      )}
      <p>
        {traducir(
          'Quienes lo reciban las van a ver. No las pueden editar —aunque sean editores— salvo que conecten su propia cuenta de {{herramientas}} y tengan permiso sobre esa tarea allá. Así nadie cambia nada en tu {{herramientas}} con tu cuenta.',
          { herramientas },
        )}
      </p>
      {!resumen.confirmadas &&
        (yaCompartido ? (
          <div className={styles.decision}>
            <span>{traducir('Este tablero ya está compartido y esto apareció después.')}</span>
            <Button size="sm" disabled={ocupado} onClick={onConfirmarAhora}>
              {traducir('Entendido')}
            </Button>
          </div>
        ) : (
          <Checkbox checked={confirmado} onChange={onConfirmado}>
            {traducir('Entiendo: quiero compartirlas así.')}
          </Checkbox>
        ))}
      <button
        type="button"
        className={styles.textLink}
        disabled={ocupado}
        onClick={() => onSinExternas(true)}
      >
        {traducir('No incluir tareas de ClickUp ni Jira en este tablero')}
      </button>
    </div>
  );
}

const cuantasEntran = ({ clickup, jira }: ResumenDeExternas) =>
  [
    clickup > 0 && traducir('{{n}} de ClickUp', { n: clickup }),
    jira > 0 && traducir('{{n}} de Jira', { n: jira }),
  ]
    .filter(Boolean)
    .join(traducir(' y '));

const nombrada = ({ nombre, herramienta }: ResumenDeExternas['entidades'][number]) =>
  `${entreComillas(nombre)} (${nombreDeHerramienta(herramienta)})`;
