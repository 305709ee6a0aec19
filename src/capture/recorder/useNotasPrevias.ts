import { useEffect, useState } from 'react';
import { useKeptText } from '../../backend/typedText';
import { isEmptyContent } from '../../records/isEmptyContent';
import type { RecordingState } from '../session/types';

interface NotasPreviasOptions {
  workspaceId: string | null;
  fase: RecordingState['fase'];
  notes: string;
  recibirNotas: (notes: string) => void;
}

/**
 * What somebody notes before a meeting waits for it on the device, whether they close the recorder or the page
 * goes. Once it is recorded, the recording looks after them.
 */
export function useNotasPrevias({ workspaceId, fase, notes, recibirNotas }: NotasPreviasOptions) {
  const [hasBegun, setBegun] = useState(false);
  if (fase !== 'idle' && !hasBegun) setBegun(true);
  const isEmpty = isEmptyContent(notes);
  const forget = useKeptText(
    `notas_previas_${workspaceId}`,
    hasBegun || isEmpty ? '' : notes,
    (kept) => isEmpty && recibirNotas(kept),
  );
  const isRecorded = hasBegun && !isEmpty;
  useEffect(() => {
    if (isRecorded) forget();
  }, [isRecorded, forget]);
}
