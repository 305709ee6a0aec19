import { useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { useDropDown } from '../../ui/floating';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { DEFAULT_EVENT_COLOUR } from '../screen/useLayers';
import styles from './Panel.module.css';

const COLOURS = [
  ...['#1C82FF', '#0070F9', '#9951FF', '#ec4899', '#ef4444', '#f97316', '#eab308', '#22c55e'],
  ...[DEFAULT_EVENT_COLOUR, '#6b7280'],
];

interface ColourPickerProps {
  /** What is painted. */
  label: string;
  colour: string;
  onPick: (colour: string) => void;
}

/** Ten colours for a calendar. */
export function ColourPicker({ label, colour, onPick }: ColourPickerProps) {
  const [open, setOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const palette = useRef<HTMLDivElement>(null);
  const close = () => setOpen(false);
  useOverlay({ open, inside: [trigger, palette], press: 'pass', onClose: close });
  const placement = useDropDown({ open, trigger, width: 150, room: 90, gap: 6, align: 'right' });
  return (
    <>
      <button
        ref={trigger}
        type="button"
        className={styles.swatch}
        aria-label={traducir('Color de {{name}}', { name: label })}
        aria-expanded={open}
        onClick={() => setOpen(!open)}
      />
      {placement && (
        <Portal>
          <div
            ref={palette}
            className={styles.palette}
            style={{ ...placement.style, width: placement.width, zIndex: LAYERS.floatingList }}
          >
            {COLOURS.map((each) => (
              <button
                key={each}
                type="button"
                aria-label={each}
                aria-pressed={each === colour}
                style={{ background: each }}
                onClick={() => {
                  onPick(each);
                  close();
                }}
              />
            ))}
          </div>
        </Portal>
      )}
    </>
  );
}
