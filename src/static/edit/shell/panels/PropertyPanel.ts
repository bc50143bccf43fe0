import type { Panels } from '@edit/framework/registries/Panels';
import { defineComponent } from 'vue';

/** Shows nothing: properties are changed by the context menu and its dialogs. */
export default defineComponent({
  name: 'PropertyPanel',
  setup(_props, { expose }) {
    let data: object | null = null;
    const panel: Panels['property'] = {
      mouseChildren: true,
      content: {},
      setData: (record = null) => void (data = record),
      getData: () => data,
      setVisible: () => {},
      refresh: () => {},
      restTab: () => {},
      showOption: () => {},
      showProjectOrder: () => {},
      switchFrame: () => {},
    };
    expose(panel);
    return () => null;
  },
});
