import { type KeyboardEvent, useRef } from 'react';
import { indexByKey } from '../../arrowKeys';
import type { Icono } from '../menu/types';
import styles from './BarraDePestanas.module.css';

interface BarraDePestanasProps<Key extends string> {
  tabs: readonly { key: Key; label: string; icon?: Icono }[];
  value: Key;
  onChange: (key: Key) => void;
  /** What the tabs choose among, for assistive technology. */
  etiqueta?: string;
}

/** A row of tabs in one frame. */
export function BarraDePestanas<Key extends string>({
  tabs,
  value,
  onChange,
  etiqueta,
}: BarraDePestanasProps<Key>) {
  const bar = useRef<HTMLDivElement>(null);

  const onKeyDown = (event: KeyboardEvent) => {
    const buttons = bar.current?.querySelectorAll<HTMLElement>('[role="tab"]') ?? [];
    const at = tabs.findIndex(({ key }) => key === value);
    const next = indexByKey(event.key, at, tabs.length);
    const tab = next === null ? undefined : tabs[next];
    if (next === null || !tab) return;
    event.preventDefault();
    buttons[next]?.focus();
    onChange(tab.key);
  };
  return (
    <div
      ref={bar}
      role="tablist"
      aria-label={etiqueta}
      className={styles.bar}
      onKeyDown={onKeyDown}
    >
      {tabs.map(({ key, label, icon: Icon }) => (
        <button
          key={key}
          type="button"
          role="tab"
          aria-selected={key === value}
          tabIndex={key === value ? 0 : -1}
          className={styles.tab}
          onClick={() => onChange(key)}
        >
          {Icon && <Icon size={14} />}
          {label}
        </button>
      ))}
    </div>
  );
}
