/** The names of a province, a city and a district as the user reads them: joined by "-" instead of blanks. */
export const areaLabel = (areaInfo: string): string => areaInfo.trim().replaceAll(' ', '-');

/** The same names of a customer or a store, which may have them in one of two ways. */
export function regionNames({
  areaInfo = '',
  areaLabel: label = '',
}: {
  areaLabel?: string;
  areaInfo?: string;
}): string[] {
  const names = label.split('-');
  return names.length > 1 ? names : areaInfo.trim().split(/\s+/);
}
