import type { CSSProperties } from 'react';
import type { MarcaSenalada } from '../../backend/windowEvents';
import { intelMarkStyle, intelPillStyle } from '../../editor/marks/look';
import { marcaHoverProps } from '../../editor/marks/pointing';
import type { EstadoDeMarca } from '../../editor/marks/types';
import type { NivelDeAmbiguedad } from '../../records/ambiguity';
import { ambiguityColors } from '../../taskPieces/ambiguity';
import { IconoDeMarca } from '../../taskPieces/badges/ambiguity';
import { useTheme } from '../../ui/theme';

type IntelMarkPillProps = Omit<MarcaSenalada, 'el' | 'estado' | 'view' | 'getPos'> & {
  estado?: EstadoDeMarca | null;
  ambiguity?: NivelDeAmbiguedad | null;
};

/** The mark of a line, as the note has it: pointing at it opens the same card. */
export function IntelMarkPill({ ambiguity = null, ...marca }: IntelMarkPillProps) {
  const { isDark } = useTheme();
  const { cls, num, estado, declarado } = marca;
  const colours = ambiguityColors(ambiguity, isDark);
  const { bg, color, opacity } = intelMarkStyle({ cls, estado, declarado, dark: isDark });
  const style: CSSProperties = {
    ...intelPillStyle,
    ...(colours
      ? { background: colours.bg, color: colours.color, border: `1px solid ${colours.borde}` }
      : { background: bg, color, opacity }),
    gap: 3,
    cursor: 'pointer',
  };
  return (
    <span {...marcaHoverProps(marca)} style={style}>
      {cls}
      {num}
      {colours && <IconoDeMarca colores={colours} size={9.5} sobrePastilla />}
    </span>
  );
}
