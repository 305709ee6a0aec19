import { type RefObject, useMemo, useRef } from 'react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import {
  categoriaDe,
  type EstadosDeTareaExterna,
  type ExternalStatus,
  esElMismoEstado,
  estadoLocalDe,
} from '../../records/outsideTools';
import { useDialogFocus } from '../../ui/dialogFocus';
import type { Ancla } from '../../ui/kit';
import { rectDeAncla } from '../../ui/kit/menu/placement';
import { useAnchor } from '../../ui/kit/menu/useAnchor';
import { useMenuPosition } from '../../ui/kit/menu/useMenuPosition';
import { ListaDeOpciones } from '../../ui/ListaDeOpciones';
import { Logo } from '../../ui/Logo';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { useTheme } from '../../ui/theme';
import { CATEGORIAS_EXTERNAS, nombreDeHerramienta } from '../tools';
import { ChipDeEstadoLocal } from './ChipDeEstadoLocal';
import { colorDeEstado } from './colorDeEstado';
import styles from './outside.module.css';

interface SelectorDeEstadoExternoProps {
  ancla: Ancla;
  catalogo: EstadosDeTareaExterna;
  /** The name of the present status. */
  actual?: string | undefined;
  onElegir: (status: ExternalStatus) => void;
  onCerrar: () => void;
  /** The button that opened it, where another press on it closes it. */
  boton?: RefObject<Element | null>;
}

/** The statuses of a task's outside tool, each with what it stands for here. */
export function SelectorDeEstadoExterno({
  ancla,
  catalogo,
  actual,
  onElegir,
  onCerrar,
  boton,
}: SelectorDeEstadoExternoProps) {
  const { theme, isDark } = useTheme();
  const box = useRef<HTMLDivElement>(null);
  useDialogFocus(box);
  useOverlay({ inside: boton ? [box, boton] : box, press: 'pass', onClose: onCerrar });
  const { top, left, bottom } = useAnchor(box, ancla, onCerrar);
  const place = useMenuPosition(box, {
    // It begins where the status does that it changes.
    ancla: rectDeAncla({ top, left, bottom, right: left }),
    forma: 'lista',
    lado: 'auto',
    contents: String(catalogo.statuses.length),
  });
  const nombre = nombreDeHerramienta(catalogo.herramienta);

  const opciones = useMemo(
    () =>
      CATEGORIAS_EXTERNAS.flatMap(({ key, label }) =>
        catalogo.statuses
          .filter((status) => categoriaDe(status) === key)
          .map((status) => ({
            id: status.nombre,
            label: status.nombre,
            icon: <i className={styles.dot} style={{ background: colorDeEstado(status) }} />,
            grupo: label,
            marca: (
              <>
                <span className={styles.arrow}>→</span>
                <ChipDeEstadoLocal clave={estadoLocalDe(catalogo, status)} />
              </>
            ),
          })),
      ),
    [catalogo],
  );
  return (
    <Portal>
      <div
        ref={box}
        role="dialog"
        aria-label={traducir('Estado en {{nombre}}', { nombre })}
        tabIndex={-1}
        data-selector-estado-externo=""
        className={styles.picker}
        style={{
          ...(place ? { left: place.left, top: place.top } : { visibility: 'hidden' }),
          zIndex: LAYERS.popupMenu,
        }}
        onPointerDown={(event) => event.stopPropagation()}
        onClick={(event) => event.stopPropagation()}
        onKeyDown={(event) => event.stopPropagation()}
      >
        <header className={styles.heads}>
          <span>
            <MarcaDeHerramienta herramienta={catalogo.herramienta} size={13} />
            {nombre}
          </span>
          <span>
            <Logo mark size="sm" dark={isDark} style={{ height: 13 }} />
            Quorvanelle
          </span>
        </header>
        <ListaDeOpciones
          opciones={opciones}
          theme={theme}
          onCerrar={onCerrar}
          valor={opciones.find(({ id }) => esElMismoEstado(id, actual))?.id ?? null}
          umbral={12}
          altoMax={320}
          onElegir={(chosen) => {
            const status = catalogo.statuses.find(({ nombre: name }) => name === chosen?.id);
            if (status) onElegir(status);
          }}
        />
      </div>
    </Portal>
  );
}
