import { appConfig } from '@phone/comm/appConfig';
import { openDesign } from '@phone/comm/designWeb';
import { httpPost, isSuccess } from '@phone/comm/requests/plusHttp';
import { readData, saveData, toast, treeFindPath } from '@phone/comm/tooler';
import { phone } from '@phone/platform/Phone';

/** A brand, one of its series, or a product of that. */
export interface TreeNode {
  readonly id: string;
  readonly text: string;
  readonly brand_logo?: string;
  readonly distribution_id?: string;
  readonly children: TreeNode[];
  /** Its children are shown. */
  expand: boolean;
}

export interface WindowModelRecord {
  readonly id: string;
  readonly plan_img?: string;
  readonly brand_name?: string;
  readonly sys_name?: string;
  readonly pro_name?: string;
  readonly planname?: string;
  /** Address of its 3D file. */
  readonly glb?: string;
}

export const KINDS = [
  { name: 'channel', label: '渠道品牌', type: 2 },
  { name: 'maker', label: '厂家品牌', type: 1 },
] as const;
type Kind = (typeof KINDS)[number]['name'];

/** Where the server keeps the nodes below one, and how it names them; by level. */
const LEVELS = [
  { children: 'productsys', text: 'brand_name' },
  { children: 'products', text: 'sys_name' },
  { children: '', text: 'pro_name' },
] as const;

/** The brands' tree as the page shows it: open, with one name for children and texts. */
export function formatTree(list: readonly Record<string, any>[], level = 0): TreeNode[] {
  const { children, text } = LEVELS[level]!;
  return list.map((node) => ({
    id: String(node.id),
    text: node[text] ?? '',
    ...(node.brand_logo && { brand_logo: node.brand_logo }),
    ...(level === 0 && { distribution_id: node.distribution_id }),
    children: Array.isArray(node[children]) ? formatTree(node[children], level + 1) : [],
    expand: true,
  }));
}

/** The store's windows to begin a design from, by brand, series and product. */
export class ModelLibrary {
  setTree: TreeNode[] = [];
  current: TreeNode | null = null;
  activeName: Kind = 'channel';
  produces: readonly WindowModelRecord[] = [];
  /** The card that shows its buttons. */
  curId = '';
  /** What couldn't be loaded last. */
  lacks: 'windows' | 'brands' | null = null;
  private storeId = '';
  /** Ids of brand, series and product; the last ones may be missing. */
  private way: readonly string[] = [];
  /** Numbers of the last requests for windows and brands: late answers to earlier ones are dropped. */
  private readonly asked = { windows: 0, brands: 0 };

  private get type(): number {
    return KINDS.find(({ name }) => name === this.activeName)!.type;
  }

  private async ask<T>(what: 'windows' | 'brands', path: string, fields: object): Promise<T | null> {
    const question = ++this.asked[what];
    this.lacks = null;
    const reply = await httpPost(`${readData('erpHost') ?? ''}api/${path}`, { ...fields, type: this.type });
    if (question !== this.asked[what]) return null;
    if (!reply || !isSuccess(reply.data)) this.lacks = what;
    return (reply?.data.datas as T) ?? null;
  }

  retry(): Promise<void> {
    return this.lacks === 'brands' ? this.handleClick(this.activeName) : this.loadData();
  }

  async handleClick(name: Kind): Promise<void> {
    this.activeName = name;
    const brands = await this.ask<Record<string, any>[]>('brands', 'brands/search', { run_mode: 'cvn' });
    if (!Array.isArray(brands)) return;
    this.setTree = formatTree(brands);
    this.produces = [];
    this.asked.windows++; // drops answers for the tree before
    const [brand] = this.setTree;
    const product = brand?.children[0]?.children[0];
    if (!brand || !product) return;
    this.storeId = brand.distribution_id ?? '';
    this.way = [brand.id, brand.children[0]!.id, product.id];
    this.current = product;
    await this.loadData();
  }

  async loadData(): Promise<void> {
    this.produces = [];
    const [brand_id = '', sys_id = '', pro_id = ''] = this.way;
    const page = { sorter: 'sn_descend', pageSize: 20, currentPage: 1, run_mode: 'erp', distribute_id: this.storeId };
    const datas = await this.ask<{ list?: WindowModelRecord[] }>('windows', 'window_library/secondlist', {
      sys_id,
      brand_id,
      pro_id,
      ...page,
    });
    if (datas) this.produces = datas.list ?? [];
  }

  /** Ids of brands, series and products may be the same, so the node itself is looked for. */
  async handleNodeClick(node: TreeNode, action: 'open' | 'choose'): Promise<void> {
    if (action === 'open') {
      node.expand = !node.expand;
      return;
    }
    this.current = node;
    this.way = treeFindPath(this.setTree, (other) => other === node).map(({ id }) => id);
    await this.loadData();
  }

  onChoose({ id }: WindowModelRecord): void {
    this.curId = id;
  }

  onPreview({ glb }: WindowModelRecord): void {
    if (glb) phone.pages.open('pages/web-preview/web-preview', { url: glb });
    else toast('该门窗没有模型');
  }

  /** Opens the editor with the chosen product. */
  onUse(record: WindowModelRecord | null): void {
    const [brand_id = '', sys_id = '', pro_id = ''] = this.way;
    if (record) for (const [key, id] of Object.entries({ brand_id, sys_id, pro_id })) saveData(key, id);
    openDesign(record, 'model');
  }

  readonly canEdit = appConfig.canEdit;
}
