/** Remarks of leaves from the catalog write their plus signs out. */
export const readRemark = (remark: string): string => remark.replaceAll('&plus;', '+');
