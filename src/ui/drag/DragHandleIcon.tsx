import { GripVertical } from 'lucide-react';
import type { CSSProperties } from 'react';
import { classes } from '../classes';
import { useTheme } from '../theme';
import './markers.css';

interface DragHandleIconProps {
  size?: number;
  /** Shows only while the pointer is over its row. */
  alPasar?: boolean;
  /** Takes the colour of the text around it. */
  heredar?: boolean;
  style?: CSSProperties;
}

export function DragHandleIcon({
  size = 13,
  alPasar = false,
  heredar = false,
  style,
}: DragHandleIconProps) {
  const { theme } = useTheme();
  return (
    <GripVertical
      size={size}
      aria-hidden="true"
      className={classes('qv-asa', alPasar && 'qv-asa--al-pasar')}
      style={{ color: heredar ? 'inherit' : theme.text.secondary, ...style }}
    />
  );
}
