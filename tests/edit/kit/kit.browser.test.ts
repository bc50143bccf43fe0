import { ElInput, ElOption, ElSelect } from 'element-plus';
import { expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { h, ref, shallowRef } from 'vue';
import DataTable from '@edit/kit/DataTable.vue';
import { ignoreKeys } from '@shared/page/ignoreKeys';
import FormRow from '@edit/kit/FormRow.vue';
import NumberField from '@edit/kit/NumberField.vue';
import PhoneInput from '@edit/kit/PhoneInput.vue';
import PagedList from '@edit/kit/PagedList.vue';
import PictureTiles from '@edit/kit/PictureTiles.vue';
import PopView from '@edit/kit/PopView.vue';
import { closeModal } from '@edit/kit/useModal';
import { openSession } from '@tests/fixtures/session';
import { showPage } from '@tests/fixtures/showPanel';

/** Whether the page would go without a question of the browser. */
const leaves = (): boolean => window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
const focused = (): string => document.activeElement?.getAttribute('aria-label') ?? document.activeElement!.textContent;

test('Enter that is held down presses a button once', async () => {
  ignoreKeys();
  const pressed = vi.fn();
  showPage(() => h('button', { onClick: pressed }, '复制子订单'));
  (page.getByRole('button').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter>3/}');
  expect(pressed).toHaveBeenCalledOnce();
});

test('a question that comes up while somebody types isn’t answered by the next space', async () => {
  const isAsked = ref(false);
  const answer = vi.fn();
  showPage(() => [
    h('input', { 'aria-label': '备注' }),
    isAsked.value ? h(PopView, { alert: true, title: '提示', confirm: '覆盖', onConfirm: answer }) : null,
  ]);
  await page.getByLabelText('备注').fill('左扇');
  isAsked.value = true;
  await expect.element(page.getByRole('button', { name: '覆盖' })).toHaveFocus();
  await userEvent.keyboard('a b{Enter}');
  expect(answer).not.toHaveBeenCalled();
  await new Promise((resolve) => setTimeout(resolve, 600));
  await userEvent.keyboard('{Enter}');
  expect(answer).toHaveBeenCalledOnce();
});

test('a dialog that closes below a question leaves it the keyboard', async () => {
  const [form, question] = [ref(false), ref(false)];
  showPage(() => [
    h('button', { onClick: () => (form.value = true) }, '下单'),
    form.value ? h(PopView, { title: '一键下单', confirm: '确定下单' }) : null,
    question.value ? h(PopView, { title: '提示', alert: true, confirm: '覆盖' }) : null,
  ]);
  await page.getByRole('button', { name: '下单' }).click();
  question.value = true;
  await expect.element(page.getByRole('button', { name: '覆盖' })).toHaveFocus();
  form.value = false;
  await expect.element(page.getByText('一键下单')).not.toBeInTheDocument();
  expect(focused()).toBe('覆盖');
  question.value = false;
  await expect.element(page.getByRole('alertdialog')).not.toBeInTheDocument();
  expect(focused()).toBe('下单');
});

test.each([
  ['the page', false],
  ['the next question', true],
])('after a dialog was closed %s takes no press for a moment', async (_what, isAsked) => {
  const state = ref('form');
  const pressed = vi.fn();
  showPage(() => [
    h('button', { onClick: pressed }, '下单'),
    state.value === 'form' ? h(PopView, { title: '编辑', confirm: '确认', onConfirm: () => (state.value = '') }) : null,
    state.value !== 'form' && isAsked ? h(PopView, { key: 1, alert: true, confirm: '覆盖', onConfirm: pressed }) : null,
  ]);
  const button = page.getByRole('button', { name: '确认' });
  const pressNext = (): void => {
    const { x, y } = page
      .getByRole('button', { name: isAsked ? '覆盖' : '下单' })
      .element()
      .getBoundingClientRect();
    document.elementFromPoint(x + 9, y + 9)!.dispatchEvent(new MouseEvent('click', { bubbles: true }));
  };
  await button.click();
  await expect.element(button).not.toBeInTheDocument();
  pressNext();
  expect(pressed).not.toHaveBeenCalled();
  await new Promise((resolve) => setTimeout(resolve, 450));
  pressNext();
  expect(pressed).toHaveBeenCalledOnce();
});

test('dialogs keep the keyboard, the last one on top, and give it back', async () => {
  const first = ref(false);
  const second = ref(false);
  const confirmed: number[] = [];
  const lengths = ref(900);
  showPage(() => [
    h('button', { onClick: () => (first.value = true) }, '打开'),
    // The later dialog comes first in the page.
    second.value
      ? h(PopView, { title: '选择客户', onClose: () => (second.value = false) }, () => [
          h('input', { type: 'file', hidden: true }), // no place for the keyboard
          h('p', '暂无'),
        ])
      : null,
    first.value
      ? h(
          PopView,
          {
            title: '保存方案',
            confirm: '保存',
            cancel: '取消',
            width: 'min(1080px, 94vw)',
            onClose: () => (first.value = false),
            onConfirm: () => confirmed.push(lengths.value),
          },
          () =>
            h(NumberField, { label: '宽度', unit: 'mm', value: lengths.value, onChange: (n) => (lengths.value = n) }),
        )
      : null,
  ]);
  await page.getByRole('button').click();
  const field = page.getByRole('textbox', { name: '宽度' });
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard('1200{Enter}'); // in place of what was there
  expect(confirmed).toEqual([1200]);

  for (const label of ['取消', '保存', '关闭']) {
    await userEvent.keyboard('{Tab}');
    expect(focused()).toBe(label);
  }
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  expect(focused()).toBe('保存');

  second.value = true;
  await expect.element(page.getByText('暂无')).toBeVisible();
  expect(document.activeElement).toBe(page.getByRole('dialog', { name: '选择客户' }).element());
  await page.getByText('暂无').click(); // the other dialog covers nothing of it
  await userEvent.keyboard('{Escape}');
  expect([first.value, second.value]).toEqual([true, false]);
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(focused()).toBe('打开');
});

test('every way out closes a form at once; before a reload the browser asks', async () => {
  const { alerts } = openSession();
  const shown = ref(true);
  showPage(() =>
    shown.value
      ? h(PopView, { title: '保存方案', confirm: '保存', cancel: '取消', onClose: () => (shown.value = false) }, () =>
          h(ElInput),
        )
      : null,
  );
  const ways = [
    () => userEvent.keyboard('{Escape}'),
    () => page.getByRole('button', { name: '关闭' }).click(),
    () => page.getByRole('button', { name: '取消' }).click(),
    closeModal,
  ];
  for (const leave of ways) {
    shown.value = true;
    await expect.element(page.getByRole('textbox')).toBeVisible();
    expect(leaves()).toBe(true);
    await page.getByRole('textbox').fill('主卧');
    expect(leaves()).toBe(false);
    await leave();
    expect([shown.value, alerts]).toEqual([false, []]);
  }
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(leaves()).toBe(true);
});

test('a number that was just left doesn’t take the keyboard back', async () => {
  showPage(() => [h(NumberField, { label: '数量', value: 1 }), h('button', '是')]);
  const field = page.getByRole('textbox').element() as HTMLInputElement;
  const button = page.getByRole('button');
  await button.click(); // else the test's frame has no keyboard to give
  field.focus();
  (button.element() as HTMLElement).focus();
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(focused()).toBe('是');
});

test('Escape closes the list that is open, then the dialog', async () => {
  const shown = ref(true);
  showPage(() => {
    if (!shown.value) return null;
    const list = h(ElSelect, { modelValue: 'a', ariaLabel: '材料' }, () => h(ElOption, { label: '铝', value: 'a' }));
    return h(PopView, { title: '设置', onClose: () => (shown.value = false) }, () => list);
  });
  const list = page.getByRole('combobox');
  await list.click({ force: true }); // its value lies over it
  await expect.element(list).toHaveAttribute('aria-expanded', 'true');
  await userEvent.keyboard('{Escape}');
  await expect.element(list).toHaveAttribute('aria-expanded', 'false');
  expect(shown.value).toBe(true);
  await userEvent.keyboard('{Escape}');
  expect(shown.value).toBe(false);
});

test.each([
  ['1200.5', 1200.5, '1200.5'],
  ['', 2, '2'],
  ['80', 50, '50'],
  ['40 mm', 40, '40'],
  ['１２', 12, '12'],
  ['1,250.', 1250, '1250'],
  ['3 个', NaN, '3 个'],
  ['12,5', NaN, '12,5'],
])('an entry of "%s" counts as %d', async (entry, value, shown) => {
  const number = ref(2);
  const max = entry.includes('.') ? Infinity : 50;
  showPage(() =>
    h(NumberField, {
      label: '数量',
      min: 1,
      max,
      step: 1,
      value: number.value,
      onChange: (n) => (number.value = n),
    }),
  );
  const field = page.getByRole('textbox', { name: '数量' });
  await field.click();
  await userEvent.keyboard(`${entry || '{Backspace}'}{Tab}`); // in place of what was there
  expect(number.value).toBe(value);
  await expect.element(field).toHaveValue(shown);
  await expect.poll(() => document.body.textContent.includes('请输入正确的数字')).toBe(Number.isNaN(value));
  if (entry === '80') await expect.element(page.getByText('“80”已改为 50')).toBeVisible();
  if (!Number.isNaN(value)) return;
  await field.clear();
  await userEvent.keyboard('{Tab}');
  expect(number.value, 'emptied after a mistake').toBe(2);
});

test.each([
  ['138 0013 8000', '13800138000'],
  ['+86 138-0013-8000', '13800138000'],
  ['1380013800o', '1380013800'],
  ['１３８００１３８０００', '13800138000'],
])('a phone number typed as "%s" is shown as it is stored', async (typed, stored) => {
  const number = ref('');
  showPage(() =>
    h(PhoneInput, { ariaLabel: '手机', modelValue: number.value, 'onUpdate:modelValue': (n) => (number.value = n) }),
  );
  await page.getByRole('textbox').fill(typed);
  await expect.element(page.getByRole('textbox')).toHaveValue(stored);
  expect(number.value).toBe(stored);
});

test('who looks something up in another window goes on with the number that they were typing', async () => {
  const number = ref(100);
  showPage(() =>
    h(NumberField, { value: number.value, label: '数量', onChange: (value: number) => (number.value = value) }),
  );
  const field = page.getByRole('textbox', { name: '数量' });
  await field.click();
  await userEvent.keyboard('13');
  const input = field.element();
  for (const type of ['blur', 'focus', 'blur', 'focus']) input.dispatchEvent(new FocusEvent(type)); // as windows do
  await new Promise((resolve) => setTimeout(resolve, 20));
  await userEvent.keyboard('50{Tab}');
  expect(number.value).toBe(1350);
});

test('an entry that is refused gives way to the old value', async () => {
  showPage(() => h(NumberField, { label: '宽度', value: 900, step: 100 }));
  await page.getByRole('button', { name: '增加' }).click();
  await expect.element(page.getByRole('textbox')).toHaveValue('900');
});

test('a form, tiles and a table in the common frame', async () => {
  const plans = ['客厅两分格窗', '阳台两扇推拉', '拱形窗', '卫生间上悬窗', '书房平开门'].map((name, id) => ({
    id,
    name,
  }));
  type Plan = (typeof plans)[0];
  const chosen = shallowRef(plans[0]!);
  const rows = plans.map(({ name }, index) => ({ name, amount: (index * 1234.5).toFixed(2) }));
  const columns = [
    { key: 'name', label: '方案' },
    { key: 'amount', label: '金额', align: 'right', width: '120px' },
  ] as const;
  showPage(() =>
    h(
      PopView,
      { title: '保存方案', width: 'min(1080px, 94vw)', confirm: '保存', cancel: '取消', onClose: () => {} },
      () => [
        h('div', { class: 'form-line' }, [
          h(FormRow, { label: '项目名称', required: true }, () => h(ElInput, { modelValue: '客厅两分格窗' })),
          h(FormRow, { label: '顾客手机', required: true, error: '请输入正确的11位手机号码！' }, () =>
            h(ElInput, { modelValue: '1390000' }),
          ),
          h(NumberField, { label: '洞口宽度', unit: 'mm', value: 1500 }),
        ]),
        h(PictureTiles<Plan>, {
          label: '方案',
          items: plans,
          itemKey: ({ id }: Plan) => id,
          name: ({ name }: Plan) => name,
          selected: chosen.value,
          onChoose: (plan) => (chosen.value = plan),
        }),
        h(PagedList, { total: 25, page: 1 }, () =>
          h(DataTable<(typeof rows)[0]>, { label: '订单', columns, rows, rowKey: ({ name }) => name, choosable: true }),
        ),
      ],
    ),
  );
  await page.getByRole('button', { name: '拱形窗' }).click();
  expect(chosen.value).toBe(plans[2]);
  await commands.takePicture('body', 'dialog-kit');
});
