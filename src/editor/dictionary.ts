import type { Dictionary } from '@blocknote/core';
import { en, es } from '@blocknote/core/locales';
import type { Idioma } from '../i18n';

/** What the editor framework says, in our words. Only an empty paragraph has a hint. */
export function editorDictionary(idioma: Idioma): Dictionary {
  return idioma === 'en' ? withoutHints(en) : withoutHints(rioplatense);
}

const withoutHints = (dictionary: Dictionary): Dictionary => ({
  ...dictionary,
  placeholders: {
    ...dictionary.placeholders,
    heading: '',
    toggleListItem: '',
    bulletListItem: '',
    numberedListItem: '',
    checkListItem: '',
  },
});

const rioplatense: Dictionary = {
  ...es,
  slash_menu: {
    ...es.slash_menu,
    emoji: { ...es.slash_menu.emoji, subtext: 'Buscá e insertá un emoji' },
  },
  placeholders: {
    ...es.placeholders,
    default: "Escribí o tecleá '/' para ver comandos",
    new_comment: 'Escribí un comentario...',
  },
  toggle_blocks: {
    ...es.toggle_blocks,
    add_block_button: 'Toggle vacío. Hacé clic para agregar un bloque.',
  },
  file_panel: {
    ...es.file_panel,
    embed: { ...es.file_panel.embed, url_placeholder: 'Pegá la URL' },
  },
  formatting_toolbar: {
    ...es.formatting_toolbar,
    comment: { ...es.formatting_toolbar.comment, tooltip: 'Agregar comentario' },
  },
};
