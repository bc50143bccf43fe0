import type { Fields } from '@edit/server/http/request';

interface Named {
  readonly id: string;
  readonly label: string;
}

/** What a plan is made of: a frame or corner post, or what the user has chosen for the first one. */
interface Made {
  readonly brand: Named | null;
  readonly bom: Named | null;
  readonly product: Named | null;
}

/** Brand, series and product, as all servers call them. */
export function seriesFields(made: Made | null): Fields {
  const { bom, brand, product } = made ?? {};
  return {
    brand_id: brand?.id ?? '',
    brand_name: brand?.label ?? '',
    sys_id: bom?.id ?? '',
    sys_name: bom?.label ?? '',
    pro_id: product?.id ?? '',
    pro_name: product?.label ?? '',
  };
}
