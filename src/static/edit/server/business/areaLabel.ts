/** The names of a province, a city and a district as the user reads them: joined by "-" instead of blanks. */
export const areaLabel = (areaInfo: string): string => areaInfo.trim().replaceAll(' ', '-');
