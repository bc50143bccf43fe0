import type { PanelName } from '@edit/framework/registries/ReferViews';
import type { Component } from 'vue';
import LoadingView from './panels/LoadingView.vue';
import NoticeQueue from './panels/NoticeQueue.vue';
import PreviewImage from './panels/PreviewImage.vue';
import ShortcutItem from './panels/ShortcutItem.vue';

/** The panels of the design view by the name that controllers know them by, in the order they are made known. */
export const PANELS: { readonly [K in PanelName]?: Component } = {
  loading: LoadingView,
  notice: NoticeQueue,
  shortcut: ShortcutItem,
  previewImage: PreviewImage,
};
