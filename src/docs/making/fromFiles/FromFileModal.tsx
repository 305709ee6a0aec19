import { FileText, Paperclip, Plus, Sparkles, Upload, X } from 'lucide-react';
import { type DragEvent, useRef, useState } from 'react';
import { traducir } from '../../../i18n';
import { prepareImageFile } from '../../../items/making/prepareImageFile';
import { formatFileSize, MAX_IMAGES_BYTES } from '../../../items/making/uploads';
import { Button, IconButton } from '../../../ui/Button';
import { MarcoDeModal } from '../../../ui/kit';
import { Spinner } from '../../../ui/Spinner';
import { type Parent, useDocsActions, useDocsLists } from '../../contexts';
import { holdsNew } from '../../lists/find';
import { NewPlace, type Place } from '../NewPlace';
import styles from './FromFileModal.module.css';
import { type Choices, choicesFor, MAX_IMAGES_TO_DOCUMENT } from './rules';

interface FromFileModalProps {
  /** Where what is made lies. Whether it shall lie in what others share is asked. */
  parent: Parent;
  onClose: () => void;
}

/** Makes something of files of the person's device: documents, attachments, or one document of pictures. */
export function FromFileModal({ parent: wanted, onClose }: FromFileModalProps) {
  const { upload, open, createDocumentFromImages } = useDocsActions();
  const { documents } = useDocsLists();
  const ofOthers = documents.find(({ id, shared }) => id === wanted && shared);
  const [en, setEn] = useState<Place>('raiz');
  const parent = ofOthers && en === 'raiz' ? null : wanted;
  const takesFilesAlone = ofOthers !== undefined && !holdsNew(ofOthers);
  const [files, setFiles] = useState<readonly File[]>([]);
  const [isBusy, setBusy] = useState(false);
  const chooser = useRef<HTMLInputElement>(null);
  const choose = () => chooser.current?.click();
  const add = async (added: FileList | null) => {
    const images = await Promise.all([...(added ?? [])].map(prepareImageFile));
    setFiles((now) => [...now, ...images]);
  };

  async function store() {
    setBusy(true);
    const { documents, failed } = await upload(files, parent, { isTold: ofOthers !== undefined });
    setBusy(false);
    const last = documents.at(-1);
    if (last) open({ type: 'document', id: last.id, name: last.name });
    // What is done leaves the list, so that a second try doesn't do it again.
    if (failed.length > 0) setFiles(failed);
    else onClose();
  }

  return (
    <MarcoDeModal
      Icono={Upload}
      titulo={traducir('Desde archivo')}
      onCerrar={isBusy ? undefined : onClose}
      pie={{ cargando: isBusy }}
    >
      <input
        ref={chooser}
        type="file"
        multiple
        hidden
        onChange={({ target }) => {
          void add(target.files).then(() => {
            target.value = '';
          });
        }}
      />
      {isBusy ? (
        <div className={styles.busy} role="status">
          <Spinner size="md" />
          <strong>{traducir('Procesando...')}</strong>
          <span>{traducir('Esto puede tardar unos segundos')}</span>
        </div>
      ) : files.length === 0 ? (
        <DropZone onChoose={choose} onDrop={add} />
      ) : (
        <>
          <ChosenFiles files={files} onChange={setFiles} onAdd={choose} />
          {ofOthers && !(takesFilesAlone && choicesFor(files).areTexts) && (
            <div className={styles.place}>
              <NewPlace type="file" inside={ofOthers} place={en} onChange={setEn} />
            </div>
          )}
          <Options
            files={files}
            isLoose={parent === null}
            isReadOutside={parent !== null && takesFilesAlone}
            choices={choicesFor(files)}
            onStore={store}
            onRead={() => {
              onClose();
              void createDocumentFromImages(files, parent);
            }}
          />
        </>
      )}
    </MarcoDeModal>
  );
}

interface DropZoneProps {
  onChoose: () => void;
  onDrop: (files: FileList) => void;
}

function DropZone({ onChoose, onDrop }: DropZoneProps) {
  const [isOver, setOver] = useState(false);
  const hover = (event: DragEvent) => {
    event.preventDefault();
    setOver(true);
  };
  return (
    <button
      type="button"
      data-foco=""
      className={styles.zone}
      data-over={isOver || undefined}
      onClick={onChoose}
      onDragOver={hover}
      onDragLeave={() => setOver(false)}
      onDrop={(event) => {
        event.preventDefault();
        setOver(false);
        onDrop(event.dataTransfer.files);
      }}
    >
      <Upload size={22} strokeWidth={1.6} aria-hidden="true" />
      <strong>{traducir('Arrastrá o hacé clic para elegir archivos')}</strong>
      <span>{traducir('Imágenes (incl. HEIC), PDFs, documentos y más · podés elegir varios')}</span>
    </button>
  );
}

interface ChosenFilesProps {
  files: readonly File[];
  onChange: (files: readonly File[]) => void;
  onAdd: () => void;
}

function ChosenFiles({ files, onChange, onAdd }: ChosenFilesProps) {
  const { bytes } = choicesFor(files);
  return (
    <>
      <ul className={styles.files}>
        {files.map((file, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same file may be chosen twice.
          <li key={index}>
            <span className={styles.name} title={file.name}>
              {file.name}
            </span>
            <span className={styles.size}>{formatFileSize(file.size)}</span>
            <IconButton
              label={traducir('Quitar {{nombre}}', { nombre: file.name })}
              size="sm"
              onClick={() => onChange(files.filter((each) => each !== file))}
            >
              <X size={13} />
            </IconButton>
          </li>
        ))}
      </ul>
      <div className={styles.summary}>
        <span>
          {files.length === 1
            ? traducir('1 archivo')
            : traducir('{{n}} archivos', { n: files.length })}
          {` · ${formatFileSize(bytes)}`}
        </span>
        <Button size="sm" variant="quiet" icon={<Plus size={13} />} onClick={onAdd}>
          {traducir('Agregar')}
        </Button>
      </div>
    </>
  );
}

interface OptionsProps {
  files: readonly File[];
  /** They will lie in no document. */
  isLoose: boolean;
  /** The document with their words goes to the top, wherever they go. */
  isReadOutside: boolean;
  choices: Choices;
  onStore: () => void;
  onRead: () => void;
}

function Options({ files, choices, onStore, onRead, ...where }: OptionsProps) {
  const { isLoose, isReadOutside } = where;
  const { areTexts, unreadable, bytes } = choices;
  const n = files.length;
  const max = formatFileSize(MAX_IMAGES_BYTES);
  const StoreIcon = areTexts ? FileText : Paperclip;
  return (
    <>
      <div className={styles.options}>
        <button type="button" onClick={onStore}>
          <StoreIcon size={16} aria-hidden="true" />
          <strong>{storeTitle(areTexts, n)}</strong>
          <span>{storeText(areTexts, isLoose, n)}</span>
        </button>
        <button type="button" disabled={unreadable !== null} onClick={onRead}>
          <Sparkles size={16} aria-hidden="true" />
          <strong>{traducir('Documento con IA')}</strong>
          <span>{readText(unreadable, isReadOutside, n)}</span>
        </button>
      </div>
      {(unreadable === 'tooMany' || unreadable === 'tooLarge') && (
        <p className={styles.warning}>
          {traducir(
            'Para convertir a documento con IA: hasta {{n}} imágenes y {{max}} en total (tenés {{hay}} · {{total}}). Podés subirlas en crudo.',
            { n: MAX_IMAGES_TO_DOCUMENT, max, hay: n, total: formatFileSize(bytes) },
          )}
        </p>
      )}
    </>
  );
}

function storeTitle(areTexts: boolean, n: number): string {
  if (areTexts) return n === 1 ? traducir('Crear documento') : traducir('Crear documentos');
  return n === 1 ? traducir('Subir archivo') : traducir('Subir archivos');
}

function storeText(areTexts: boolean, isLoose: boolean, n: number): string {
  if (areTexts) return traducir('Convierte el/los .md en documentos nuevos');
  if (isLoose) return traducir('Queda en Files → “Sin carpeta”');
  return n === 1
    ? traducir('Agrega como adjunto al documento actual')
    : traducir('Agrega {{n}} adjuntos al documento', { n });
}

function readText(unreadable: Choices['unreadable'], isOutside: boolean, n: number): string {
  switch (unreadable) {
    case 'notImages':
      return traducir('Solo disponible para imágenes');
    case 'tooMany':
      return traducir('Máximo {{n}} imágenes', { n: MAX_IMAGES_TO_DOCUMENT });
    case 'tooLarge':
      return traducir('Máximo {{max}} en total', { max: formatFileSize(MAX_IMAGES_BYTES) });
    default:
      if (isOutside) return traducir('Queda en la raíz: adentro van solo archivos');
      return n === 1
        ? traducir('Transcribe el texto al documento')
        : traducir('Transcribe {{n}} imágenes a un documento', { n });
  }
}
