/** Opens the browser's own date picker of a hidden field. */
export function abrirSelectorDeFecha(field: HTMLInputElement | null): void {
  if (!field) return;
  try {
    field.showPicker();
  } catch {
    field.focus();
    field.click();
  }
}
