/** The guided tour needs the sections that it shows. Until they are there, nothing offers it. */
export const HAY_TOUR: boolean = false;
