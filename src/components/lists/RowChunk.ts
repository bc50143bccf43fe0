import { defineComponent, h, type PropType, type Slot } from 'vue';

/** Some rows of a long list, as a component of their own: they aren't drawn again when more are added. */
export default defineComponent({
  props: {
    rows: { type: Array as PropType<readonly object[]>, required: true },
    /** Place of the first one in the list. */
    start: { type: Number, required: true },
    draw: { type: Function as PropType<Slot>, required: true },
    keyOf: { type: Function as PropType<(row: any) => string | number>, required: true },
    /** About, in pixels: rows out of sight aren't laid out. */
    rowHeight: { type: Number, required: true },
  },
  setup: (props) => () => {
    const { draw, keyOf, rowHeight, rows, start } = props;
    const style = { contentVisibility: 'auto', containIntrinsicHeight: `auto ${rowHeight}px` };
    return rows.map((row, i) => h('div', { key: keyOf(row), style }, draw({ row, index: start + i })));
  },
});
