import {
  Box,
  ClipboardCheck,
  ClipboardList,
  Copy,
  Eraser,
  FilePlus,
  Folder,
  FolderOpen,
  ImagePlus,
  Link,
  LogOut,
  NotebookPen,
  Printer,
  ReceiptJapaneseYen,
  Redo2,
  Save,
  Settings,
  ShoppingCart,
  Undo2,
} from '@lucide/vue';
import { CasingIcon } from './drawn';

/** The toolbar's icons by the names that its entries give. */
export const ICONS = {
  'icon-3D': Box,
  'icon-Font_Linear': NotebookPen,
  'icon-baocun': Save,
  'icon-baojia': ReceiptJapaneseYen,
  'icon-baojia-1': ReceiptJapaneseYen,
  'icon-baozhuangxilie': CasingIcon,
  'icon-bianji': ClipboardList,
  'icon-chexiao': Undo2,
  'icon-dakaidexinfeng': FolderOpen,
  'icon-daorutupian1': ImagePlus,
  'icon-fanhui': LogOut,
  'icon-fuzhi': Copy,
  'icon-gouwuche': ShoppingCart,
  'icon-gouwuche1': Link,
  'icon-huaban-': Printer,
  'icon-huifu': Redo2,
  'icon-mingxi1': ClipboardCheck,
  'icon-qingkong': Eraser,
  'icon-shezhi': Settings,
  'icon-wenjianjia1': Folder,
  'icon-xinjiantianjia': FilePlus,
};

export type IconName = keyof typeof ICONS;
