import type { Panels } from '@edit/framework/registries/Panels';
import { defineComponent } from 'vue';

/** Controllers know a top menu; its commands are on the toolbar, so there is nothing to show. */
export default defineComponent({
  name: 'Menu',
  setup(_props, { expose }) {
    const menu: Panels['menu'] = { mouseChildren: true, setVisible: () => {}, updateState: () => {} };
    expose(menu);
    return () => null;
  },
});
