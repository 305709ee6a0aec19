export { type ClaseDePlantilla, ElegirPlantilla, type Plantilla } from './ElegirPlantilla';
export { TarjetaDeOpcion } from './TarjetaDeOpcion';
export { useWorkspaceSettings } from './useSaveTemplates';
