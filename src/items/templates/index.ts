export { type ClaseDePlantilla, ElegirPlantilla, type Plantilla } from './ElegirPlantilla';
export { TarjetaDeOpcion } from './TarjetaDeOpcion';
export { useSaveTemplates, useWorkspaceSettings } from './useSaveTemplates';
