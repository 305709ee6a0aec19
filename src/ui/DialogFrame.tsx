import { useEffect, useState } from 'react';
import { askBeforeLeaving } from '../platform/askBeforeLeaving';
import { DialogLayer, type DialogLayerProps } from './DialogLayer';
import { DiscardQuestion } from './DiscardQuestion';

interface DialogFrameProps extends Omit<DialogLayerProps, 'stays'> {
  /**
   * Something was written that closing would lose: a slip beside the dialog then has no effect, and Escape,
   * a phone's Back and leaving the page ask first.
   */
  unsaved?: boolean;
  /** Escape doesn't ask. */
  dropsOnEscape?: boolean;
}

/**
 * What every dialog stands in: over the page, centred, alone with the keyboard. Of several, the one
 * that opened last lies on top.
 */
export function DialogFrame({
  onClose,
  unsaved = false,
  dropsOnEscape = false,
  onBack,
  ...layer
}: DialogFrameProps) {
  const [isAsking, setAsking] = useState(false);
  const ask = () => {
    setAsking(true);
    return true;
  };
  useEffect(() => (unsaved ? askBeforeLeaving() : undefined), [unsaved]);
  return (
    <>
      <DialogLayer
        {...layer}
        stays={unsaved}
        onBack={unsaved ? ask : onBack}
        onClose={(how) => {
          if (!unsaved) onClose?.(how);
          else if (how === 'escape' && dropsOnEscape) onClose?.(how);
          else if (how === 'escape') ask();
        }}
      />
      <DiscardQuestion
        isOpen={isAsking}
        zIndex={layer.zIndex}
        onCancel={() => setAsking(false)}
        onConfirm={() => {
          setAsking(false);
          onClose?.('escape');
        }}
      />
    </>
  );
}
