import { Star } from 'lucide-react';
import { traducir } from '../../i18n';
import type { LugarExterno } from '../../records/outsideTools';
import { BotonMarca, FilaDeOpciones } from '../../taskPieces/editor/piezas';
import { Checkbox } from '../../ui/Field';
import styles from './integrations.module.css';
import { StatusMapEditor } from './StatusMapEditor';
import { TEXTOS } from './texts';
import type { Sincronizacion } from './useSincronizacion';

interface FilaDeLugarProps {
  lugar: LugarExterno;
  sync: Sincronizacion;
  /** The connection is down. */
  trabada: boolean;
}

/** A list or project: whether it takes part, and how. */
export function FilaDeLugar({ lugar, sync, trabada }: FilaDeLugarProps) {
  const { herramienta, cambiar } = sync;
  const { name, space_name, folder_name, key, category, tareas = 0, errores = 0 } = lugar;
  const { sync_enabled: isOn, is_default_target: isDefault, obligatorios = [] } = lugar;
  const texts = TEXTOS[herramienta];
  const takesTasks = lugar.sync_direction !== 'in';
  const where = [
    ...[space_name, folder_name, key, category],
    isOn && tareas > 0 && traducir('{{n}} tareas', { n: tareas }),
  ];
  return (
    <li data-on={isOn || undefined}>
      <div className={styles.place}>
        <Checkbox
          checked={isOn}
          disabled={trabada}
          title={isOn ? texts.apagar : texts.activar}
          onChange={(sync_enabled) => cambiar(lugar, { sync_enabled })}
        >
          <strong>{name}</strong>
          <small>{where.filter(Boolean).join(' · ')}</small>
        </Checkbox>
        {isOn && (
          <fieldset disabled={trabada} className={styles.choices}>
            <FilaDeOpciones
              etiqueta={traducir('Dirección de sincronización')}
              opciones={[
                { id: 'both', label: traducir('Ambas'), title: texts.ambas },
                { id: 'in', label: traducir('Traer'), title: texts.traer },
              ]}
              valor={lugar.sync_direction ?? 'both'}
              onCambiar={(chosen) => cambiar(lugar, { sync_direction: chosen ?? 'both' })}
            />
            {herramienta === 'jira' && (
              <FilaDeOpciones
                etiqueta={traducir('Qué issues vienen')}
                opciones={[
                  {
                    id: 'all',
                    label: traducir('Todas'),
                    title: traducir(
                      'Trae todos los issues abiertos del proyecto (y los cerrados en los últimos 30 días).',
                    ),
                  },
                  {
                    id: 'mine',
                    label: traducir('Mías'),
                    title: traducir(
                      'Trae sólo los issues asignados a vos. Lo que ya se trajo se sigue aunque cambie de responsable.',
                    ),
                  },
                ]}
                valor={lugar.scope ?? 'all'}
                onCambiar={(chosen) => cambiar(lugar, { scope: chosen ?? 'all' })}
              />
            )}
            {takesTasks && (
              <BotonMarca
                label={traducir('Por defecto al crear')}
                title={isDefault ? texts.quitarDefecto : texts.ponerDefecto}
                icono={<Star size={12} fill={isDefault ? 'currentColor' : 'none'} />}
                color="var(--yellow)"
                activa={isDefault}
                onCambiar={() => sync.alternarDefecto(lugar)}
              />
            )}
          </fieldset>
        )}
      </div>
      {isOn && (
        <div className={styles.more}>
          {takesTasks && obligatorios.length > 0 && (
            <p className={styles.warning}>
              {traducir(
                'Jira pide campos que Quorvanelle no completa al crear ({{campos}}): las tasks nuevas no van a poder subir a este proyecto.',
                { campos: obligatorios.join(', ') },
              )}
            </p>
          )}
          {errores > 0 && (
            <p className={styles.warning}>
              {traducir(
                '{{n}} task(s) no se pudieron sincronizar: el detalle aparece al sincronizar.',
                { n: errores },
              )}
            </p>
          )}
          <StatusMapEditor
            lugar={lugar}
            trabada={trabada}
            onGuardar={(status_map) => cambiar(lugar, { status_map })}
          />
        </div>
      )}
    </li>
  );
}
