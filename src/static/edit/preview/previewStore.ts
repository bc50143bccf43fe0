import { defineStore } from 'pinia';
import type { StageParam } from './stage/PreviewStage';

/** One window of an order, as the server lists it. */
export type GoodsItem = Record<string, unknown>;

/** A model that the page can show. */
export interface Link {
  /** Address of the model. */
  url: string;
  /** Company, channel, store, type of the model and its id, joined by "-". */
  u: string;
  /** Number of the goods line, or the plan's name. */
  sn: string;
  name: string;
  id: string;
  /** Shown in the list of models. */
  key: string;
  item: GoodsItem;
}

export interface PictureSection {
  title: string;
  list: string[];
  visible: boolean;
  info: string;
}
export type SectionKey = 'main' | 'hole' | 'win' | 'sys' | 'shop' | 'brand';

const section = (title: string, info: string): PictureSection => ({ title, list: [], visible: true, info });

export const createState = () => ({
  /** The movements are known. */
  effectVisible: false,
  /** A model is on its way. */
  loading: true,
  param: { ambient: 1.32, directional: 0.42, roughness: 0.36, metalness: 0.36 } as StageParam,
  urls: [] as Link[],
  urlId: 0,
  /** For each link, whether its plan may still be confirmed, or given a message. */
  confirmStates: [] as boolean[],
  messageStates: [] as boolean[],
  /** The one voted for. */
  vote: '',
  /** Which sections the data may fill. */
  control: { color: false, price: true, sys: false, brand: false },
  canApplyColor: true,
  mainImageVisible: true,
  holeImageVisible: true,
  colorId: '',
  colorName: '',
  colorList: [] as unknown[],
  isSingle: true,
  priceDetail: [] as GoodsItem[],
  produce: [] as { key: string; value: string }[],
  produceVisible: false,
  shareInfo: { storeName: '', planName: '', detail: '', img: '' },
  imgs: {
    main: section('门窗大样图', '大样图，包括俯视图'),
    hole: section('门洞实拍', '门洞'),
    win: section('产品详情', '门窗介绍（门店）'),
    sys: section('', '系列介绍（厂家）'),
    shop: section('', '商家介绍（门店）'),
    brand: section('', '品牌介绍（厂家）'),
  } as Record<SectionKey, PictureSection>,
  windoorImages: [] as string[],
  seriesImages: [] as string[],
  businessImages: [] as string[],
  brandImages: [] as string[],
  phoneVisible: false,
  modalVisible: false,
  modalOptions: { title: '', textPlaceholder: '' },
  userid: '',
  username: '',
  key: '',
  customerHasAudit: false,
});

export type PreviewState = ReturnType<typeof createState>;
type Setters = { [K in keyof PreviewState as `change${Capitalize<K>}`]: (value: PreviewState[K]) => void };

/** `changeLoading(false)` and the like, one for each key. */
const setters = Object.fromEntries(
  Object.keys(createState()).map((key) => [
    `change${key[0]!.toUpperCase()}${key.slice(1)}`,
    function (this: Record<string, unknown>, value: unknown) {
      this[key] = value;
    },
  ]),
) as Setters;

/** Replaces a value in some of the picture sections. */
function mergeSections<K extends keyof PictureSection>(
  imgs: PreviewState['imgs'],
  key: K,
  values: Partial<Record<SectionKey, PictureSection[K]>>,
): PreviewState['imgs'] {
  const merged = { ...imgs };
  for (const [name, value] of Object.entries(values) as [SectionKey, PictureSection[K]][])
    if (Object.hasOwn(merged, name)) merged[name] = { ...merged[name], [key]: value };
  return merged;
}

/** What the page knows, for all its views. */
export const usePreviewStore = defineStore('preview', {
  state: createState,
  getters: {
    /** The link of the model that is shown; empty without any. */
    current: ({ urlId, urls }): Partial<Link> => urls[urlId] ?? {},
  },
  actions: {
    ...setters,
    changeStoreState(values: Partial<PreviewState>): void {
      const known = Object.keys(createState());
      this.$patch((state) => {
        for (const [key, value] of Object.entries(values))
          if (known.includes(key)) (state as Record<string, unknown>)[key] = value;
      });
    },
    changeControl(values: Partial<PreviewState['control']>): void {
      Object.assign(this.control, values);
    },
    changeShareInfo(values: Partial<PreviewState['shareInfo']>): void {
      this.shareInfo = { ...this.shareInfo, ...values };
    },
    changeImgList(lists: Partial<Record<SectionKey, string[]>>): void {
      this.imgs = mergeSections(this.imgs, 'list', lists);
    },
    changeImgVisible(visible: Partial<Record<SectionKey, boolean>>): void {
      this.imgs = mergeSections(this.imgs, 'visible', visible);
    },
    setModalOptions(options: PreviewState['modalOptions']): void {
      this.modalOptions = options;
    },
  },
});
