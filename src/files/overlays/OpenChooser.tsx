/*
 * Lists the sections where an item can be opened and goes to the one that is pressed. The places
 * are worked out from the item's type and, for a file, from its capabilities; each carries its own
 * function to call. Some go straight to a record through the host, others send a window event that
 * only names a section. Files can also be downloaded from the same dialog.
 */
import { AudioLines, Download, FileText, type LucideIcon, Shapes } from 'lucide-react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { shownAs } from '../../items/storedFile/kinds';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import { Button } from '../../ui/Button';
import { MarcoDeModal } from '../../ui/kit';
import { type RecapPart, useFilesHost } from '../contexts';
import { type FilesItem, folderOf, nameOf } from '../items/items';
import { fileCapabilities } from '../items/rowKind';
import styles from './overlays.module.css';

/**
 * The part matters only for a recap: it says which side of it to open.
 */
interface OpenChooserProps {
  item: FilesItem;
  part?: RecapPart;
  onClose: () => void;
}

/**
 * The name is both the label and the React key, so it has to be unique within one list.
 */
interface Place {
  name: string;
  Icono: LucideIcon;
  open: () => unknown;
}

/** Several sections show the same thing, each in its way. */
export function OpenChooser({ item, part, onClose }: OpenChooserProps) {
  const places = usePlaces(item, part);
  const { download } = useStoredFiles(useFilesHost().workspaceId);
  // Wraps an action so that the dialog closes before it runs. The result may be a promise, which
  // nobody waits for here.
  const choose = (open: () => unknown) => () => {
    onClose();
    void open();
  };
  return (
    <MarcoDeModal
      ancho="sm"
      titulo={traducir('Abrir «{{nombre}}»', { nombre: nameOf(item) || traducir('Sin título') })}
      bajada={traducir('¿Dónde querés abrirlo?')}
      onCerrar={onClose}
    >
      <div className={styles.places}>
        {places.map(({ name, Icono, open }) => (
          <Button key={name} block size="lg" icon={<Icono size={16} />} onClick={choose(open)}>
            {traducir('Abrir en {{seccion}}', { seccion: name })}
          </Button>
        ))}
        {item.type === 'file' && (
          <Button
            block
            size="lg"
            icon={<Download size={16} />}
            onClick={choose(() => download(item.record))}
          >
            {traducir('Descargar')}
          </Button>
        )}
      </div>
    </MarcoDeModal>
  );
}

/**
 * A hook, since it reads the host, so it has to be called at each render and not from a handler.
 * Without a part, a recap opens at its summary.
 */
function usePlaces(item: FilesItem, part: RecapPart = 'summary'): Place[] {
  const host = useFilesHost();
  // Returns a function and sends nothing until that is called, so it can serve directly as the
  // open of a place.
  const goTo = (seccion: 'docs' | 'canvas' | 'transcriber') => () =>
    sendWindowEvent('qv:ir-a-seccion', { seccion });
  const folder = folderOf(item);
  const inFolder = {
    name: 'Docs',
    Icono: FileText,
    // An item in no folder has no document to go to, so the Docs section itself opens.
    open: () => (folder === null ? goTo('docs')() : host.onNavigateToDoc(folder)),
  };
  if (item.type === 'canvas') {
    const open = () => host.onNavigateToCanvas(item.record.id);
    return [{ name: 'Canvas', Icono: Shapes, open }, inFolder];
  }
  if (item.type === 'recap') {
    const open = () => host.onNavigateToRecap(item.record.id, part);
    return [{ name: 'Recaps', Icono: AudioLines, open }, inFolder];
  }
  // Documents, clips and artifacts have no choice of places; the screen's open action takes them
  // straight to where they belong.
  if (item.type !== 'file') return [];
  const { canOpenInCanvas, canOpenInRecap } = fileCapabilities(item.record);
  // Each place is judged by itself, so a file may get several or none. A recording named voz of
  // type audio/webm gets Recaps but not Canvas; notas.md gets neither of those two.
  return [
    ...(shownAs(item.record)
      ? [{ name: 'Docs', Icono: FileText, open: () => host.onNavigateToFile(item.record) }]
      : []),
    ...(canOpenInCanvas ? [{ name: 'Canvas', Icono: Shapes, open: goTo('canvas') }] : []),
    ...(canOpenInRecap ? [{ name: 'Recaps', Icono: AudioLines, open: goTo('transcriber') }] : []),
  ];
}
