import { PanelLeftOpen, X } from 'lucide-react';
import { type CSSProperties, type MouseEvent, useEffect, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { LOOKS } from '../../items/looks';
import { indexByKey } from '../../ui/arrowKeys';
import { IconButton } from '../../ui/Button';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { useDocsActions, useDocsTabs } from '../contexts';
import { keyOf } from '../items';
import styles from './DocsTabsBar.module.css';
import type { DocTab } from './rules';
import { useShowItem } from './useShowItem';

interface DocsTabsBarProps {
  /** In a narrow section, where the list isn't beside what is open. */
  onShowList: (() => void) | undefined;
}

/** What is open, one tab each. */
export function DocsTabsBar({ onShowList }: DocsTabsBarProps) {
  const { openTabs, activeTab } = useDocsTabs();
  const show = useShowItem();
  const bar = useRef<HTMLDivElement>(null);
  const [menu, setMenu] = useState<{ tab: DocTab; ancla: Ancla } | null>(null);
  const active = activeTab && keyOf(activeTab);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever another one is shown.
  useEffect(() => {
    // With the next painting, which measures the page in any case.
    const frame = requestAnimationFrame(() =>
      bar.current?.querySelector('[aria-selected=true]')?.scrollIntoView({ inline: 'nearest' }),
    );
    return () => cancelAnimationFrame(frame);
  }, [active]);
  if (openTabs.length === 0) return null;
  return (
    <div className={styles.frame}>
      {onShowList && (
        <IconButton label={`${traducir('Expandir ')}Docs`} onClick={onShowList}>
          <PanelLeftOpen size={16} />
        </IconButton>
      )}
      <div
        ref={bar}
        role="tablist"
        aria-label={traducir('Abiertos')}
        className={styles.bar}
        // A wheel that only turns one way reaches all of them too.
        onWheel={({ currentTarget, deltaX, deltaY }) => {
          if (deltaX === 0) currentTarget.scrollLeft += deltaY;
        }}
        onKeyDown={({ key }) => {
          const next = indexByKey(key, openTabs.indexOf(activeTab as DocTab), openTabs.length);
          const tab = next === null ? undefined : openTabs[next];
          if (!tab) return;
          show(tab);
          bar.current?.querySelectorAll<HTMLElement>('[role=tab]')[next ?? 0]?.focus();
        }}
      >
        {openTabs.map((tab) => (
          <Pestania
            key={keyOf(tab)}
            tab={tab}
            isActive={tab === activeTab}
            onShow={() => show(tab)}
            onMenu={(event) => {
              event.preventDefault();
              setMenu({ tab, ancla: { x: event.clientX, y: event.clientY } });
            }}
          />
        ))}
      </div>
      <MenuDeTab menu={menu} onCerrar={() => setMenu(null)} />
    </div>
  );
}

interface PestaniaProps {
  tab: DocTab;
  isActive: boolean;
  onShow: () => void;
  onMenu: (event: MouseEvent) => void;
}

function Pestania({ tab, isActive, onShow, onMenu }: PestaniaProps) {
  const { close } = useDocsActions();
  const { Icono, color } = LOOKS[tab.type];
  const name = tab.name || traducir('Sin título');
  const closeThis = () => close((each) => keyOf(each) === keyOf(tab));
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: what can be done with the tab in it.
    <div
      className={styles.tab}
      data-active={isActive || undefined}
      style={{ '--kind': color } as CSSProperties}
      title={name}
      onContextMenu={onMenu}
      onAuxClick={({ button }) => button === 1 && closeThis()}
    >
      <button
        type="button"
        role="tab"
        aria-selected={isActive}
        tabIndex={isActive ? 0 : -1}
        onClick={onShow}
      >
        <Icono size={13} aria-hidden="true" />
        <span>{name}</span>
      </button>
      <button
        type="button"
        className={styles.close}
        aria-label={traducir('Cerrar {{nombre}}', { nombre: name })}
        tabIndex={-1}
        onClick={closeThis}
      >
        <X size={11} />
      </button>
    </div>
  );
}

interface MenuDeTabProps {
  menu: { tab: DocTab; ancla: Ancla } | null;
  onCerrar: () => void;
}

function MenuDeTab({ menu, onCerrar }: MenuDeTabProps) {
  const { openTabs } = useDocsTabs();
  const { open, close } = useDocsActions();
  if (!menu) return null;
  const isThis = (tab: DocTab) => keyOf(tab) === keyOf(menu.tab);
  return (
    <MenuDeOpciones
      forma="lista"
      ancla={menu.ancla}
      etiqueta={menu.tab.name}
      onCerrar={onCerrar}
      acciones={[
        { label: traducir('Cerrar'), onClick: () => close(isThis) },
        {
          label: traducir('Cerrar los demás'),
          disabled: openTabs.length <= 1,
          onClick() {
            open(menu.tab);
            close((tab) => !isThis(tab));
          },
        },
        { label: traducir('Cerrar todos'), onClick: () => close(() => true) },
      ]}
    />
  );
}
