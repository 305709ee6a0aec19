/** What other sections show of a person's energy profile. */
export { computeDayZones, resumenDeEnergia } from './dayZones';
export { EnergyModalPortal } from './energy/EnergyModalPortal';
export { InsigniaCurvaDeEnergia, InsigniaDeVoz } from './energy/Insignia';
export { usePlannerPrefs } from './usePlannerPrefs';
