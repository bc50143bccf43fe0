/** Servers write counts, areas and amounts as numbers or as text. */
export type Figure = string | number;

/** One designed window or door of an order. */
export interface OrderGoodsLine {
  readonly rec_id: string;
  readonly order_id: string;
  readonly plan_id: string;
  readonly goods_sn: string;
  readonly goods_num?: Figure;
  /** Of one piece, in m². */
  readonly goods_acreage?: Figure;
  /** Of one piece. */
  readonly goods_amount?: Figure;
  /** Of the line. */
  readonly goods_price?: Figure;
  readonly sell_price?: Figure;
  readonly goods_image?: string;
  readonly goods_l?: Figure;
  readonly goods_h?: Figure;
  readonly goods_w?: Figure;
  readonly brand_name?: string;
  readonly sys_name?: string;
  readonly pro_name?: string;
  readonly color_name?: string;
  /** Typed by the user, in place of the catalog's names. */
  readonly user_brand?: string;
  readonly user_sys?: string;
  readonly user_planname?: string;
  readonly user_color?: string;
  readonly remark?: string;
  readonly reject_goods_message?: string;
  /** How the design's last validation came out; 0 is one of the answers. */
  readonly check_type?: Figure;
  /** 2: checked by the factory. */
  readonly factory_audit?: Figure;
  readonly order_type?: string;
  /** Address of its 3D view. */
  readonly vr?: string;
  /** 1: that shows the window as it was before its last changes. */
  readonly vr_outdated?: Figure;
  readonly user_name?: string;
  /** In seconds, as all times of an order. */
  readonly createTime?: Figure;
  readonly edit_name?: string;
  readonly edit_time?: Figure;
  /** "1": taken out. */
  readonly is_del?: string;
  readonly extends?: {
    readonly planname?: string;
    readonly install?: string;
    /** 1: checked by the customer. */
    readonly check_state?: Figure;
    readonly check_time?: Figure;
    readonly note?: string;
    readonly order_state?: Figure;
    readonly clerk_id?: string;
  };
}

export interface OrderCommon {
  readonly province_id?: string;
  readonly city_id?: string;
  readonly area_id?: string;
  readonly area?: string;
  readonly project_address?: string;
  readonly street?: string;
  /** Where the sample window stands. */
  readonly site?: string;
  readonly order_message?: string;
  /** File names of the photos from the building site. */
  readonly house_imgarr?: readonly string[];
  readonly reject_time?: Figure;
  readonly reject_order_message?: string;
}

export interface OrderRecord {
  readonly order_id: string;
  readonly order_sn: string;
  /** "1" to "6", and "0" when it is cancelled. */
  readonly order_state: string;
  readonly store_id?: string;
  readonly add_time?: Figure;
  readonly edit_time?: Figure;
  /** The same of the order with its windows. Moving or deleting it sends this back, and is refused after later changes. */
  readonly changed_time?: Figure;
  readonly add_username?: string;
  readonly add_userid?: string;
  readonly buyer_name?: string;
  readonly buyer_phone?: string;
  readonly project_name?: string;
  readonly reject_message?: string;
  readonly sell_price?: Figure;
  readonly service_id?: string;
  readonly service_store?: string;
  readonly service_name?: string;
  readonly service_phone?: string;
  readonly reciver_province_id_s?: string;
  readonly reciver_city_id_s?: string;
  readonly reciver_area_id_s?: string;
  readonly reciver_info_s?: { readonly area?: string; readonly street?: string };
  readonly vr_url?: string;
  readonly extend_userplan?: readonly { readonly vr_url?: string }[];
  readonly extend_order_common?: OrderCommon;
  readonly extend_order_goods?: readonly OrderGoodsLine[];
}

/** What the store's ERP server keeps once an order has gone to the factory. */
export interface FactoryOrder extends OrderRecord {
  /** The store's order that it came from. */
  readonly yunorder_sn?: string;
  readonly delete_state?: string;
  /** Each "1" while it waits for the step, "2" after it. */
  readonly be_productionStore?: string;
  readonly be_stockinStore?: string;
  readonly be_stockout?: string;
  /** "1" waits for the store's word, anything else has it, and empty needs none. */
  readonly storeConfirm_order?: string;
}

/** How many orders each state has, by its value. */
export type OrderCounts = Readonly<Record<string, Figure | undefined>>;
