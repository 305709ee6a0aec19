import type { CSSProperties, MouseEvent } from 'react';
import type { Icono } from '../ui/kit';
import { useTheme } from '../ui/theme';
import { ESTILO_DE_PILDORA, ESTILO_DE_TEXTO_DE_PILDORA, entityPillStyle } from './pillStyle';

interface ChipConIconoProps {
  Icono?: Icono;
  texto: string;
  /** In place of the grey of a tag. */
  colores?: { bg: string; texto: string };
  title?: string;
  onClick?: (event: MouseEvent) => void;
}

/** A short fact about an item, drawn like the entities beside it. */
export function ChipConIcono({ Icono, texto, colores, title, onClick }: ChipConIconoProps) {
  const { isDark } = useTheme();
  const style: CSSProperties = {
    ...entityPillStyle('entity', isDark),
    ...ESTILO_DE_PILDORA,
    ...(colores && { background: colores.bg, color: colores.texto }),
  };
  const contents = (
    <>
      {Icono && <Icono size={10} />}
      <span style={ESTILO_DE_TEXTO_DE_PILDORA}>{texto}</span>
    </>
  );
  return onClick ? (
    <button type="button" title={title} style={{ ...style, cursor: 'pointer' }} onClick={onClick}>
      {contents}
    </button>
  ) : (
    <span title={title} style={style}>
      {contents}
    </span>
  );
}
