export default {
  'Desde Notion': 'From Notion',
  'No se pudo leer el documento': 'The document couldn’t be read',
  'No se pudo copiar.': 'It could not be copied.',

  'No se pudo descargar el archivo': 'The file couldn’t be downloaded',

  'Error desconocido': 'Unknown error',
  'Desde archivo': 'From a file',
  'Procesando...': 'Working…',
  'Esto puede tardar unos segundos': 'This may take a few seconds',
  'Arrastrá o hacé clic para elegir archivos': 'Drop files here, or click to choose them',
  'Imágenes (incl. HEIC), PDFs, documentos y más · podés elegir varios':
    'Images (HEIC too), PDFs, documents and more · you can choose several',
  '1 archivo': '1 file',
  '{{n}} archivos': '{{n}} files',
  'Crear documento': 'Create a document',
  'Crear documentos': 'Create documents',
  'Convierte el/los .md en documentos nuevos': 'Turns each .md into a new document',
  'Subir archivo': 'Upload file',
  'Subir archivos': 'Upload files',
  'Agrega como adjunto al documento actual': 'Attaches it to this document',
  'Agrega {{n}} adjuntos al documento': 'Attaches {{n}} files to this document',
  'Queda en Files → “Sin carpeta”': 'Kept in Files → “In no folder”',
  'Documento con IA': 'Document with AI',
  'Queda en la raíz: adentro van solo archivos': 'Goes to the top: only files go inside',
  'Solo disponible para imágenes': 'For images only',
  'Máximo {{n}} imágenes': 'At most {{n}} images',
  'Máximo {{max}} en total': 'At most {{max}} altogether',
  'Transcribe el texto al documento': 'Writes what stands in it into a document',
  'Transcribe {{n}} imágenes a un documento':
    'Writes what stands in {{n}} images into one document',
  'Para convertir a documento con IA: hasta {{n}} imágenes y {{max}} en total (tenés {{hay}} · {{total}}). Podés subirlas en crudo.':
    'For a document with AI: up to {{n}} images and {{max}} altogether (you have {{hay}} · {{total}}). You can upload them as they are.',
};
