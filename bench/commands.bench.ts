import { childrenOf } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { LeafCategory } from '@edit/codes/LeafCategory';
import { PartCode } from '@edit/codes/PartCode';
import { StickShape } from '@edit/codes/StickShape';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { LeafAddCommand } from '@edit/edits/leaves/LeafAddCommand';
import { LeafDelCommand } from '@edit/edits/leaves/LeafDelCommand';
import { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { StickDelCommand } from '@edit/edits/mullions/StickDelCommand';
import { StickJointChangeCommand } from '@edit/edits/mullions/StickJointChangeCommand';
import { PartPropertyChangeCommand } from '@edit/edits/parts/PartPropertyChangeCommand';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { startEditor } from '@tests/fixtures/startEditor';
import { bench } from './bench';
import { designedPlan, SIZES } from './plans';

startEditor();

const execute = (command: DWCommand): void => DWPresenter.instance.execute(command);

/** Opens a plan and makes the command that is then measured, in the middle of the work: the first edit costs more. */
const edit = (create: (frame: PartFrameData) => DWCommand) => (size: number) => {
  DWPresenter.instance.clear();
  const { frames } = designedPlan(size);
  execute(new VertexChangeCommand(frames.at(-1)!, 'y', 1900));
  return create(frames[0]!);
};

const resize = edit((frame) => new VertexChangeCommand(frame, 'x', 2000));
await bench('Resizing a frame', SIZES, resize, execute);
await bench(
  'Undoing it',
  SIZES,
  (size) => execute(resize(size)),
  () => DWPresenter.instance.undo(),
);
const addFrame = edit(
  (frame) => new FrameAddCommand(DWConfig.instance.product.data!.frames![0]!, frame, DockUtil.LEFT),
);
await bench('Adding a frame', SIZES, addFrame, execute);
const change = edit((frame) => new PartPropertyChangeCommand(frame, 'label', 'x'));
await bench('Changing a label', SIZES, change, execute);

const { leafs, sticks } = DWConfig.instance.product.data!;
const leafScheme = leafs.find(({ category }) => category === LeafCategory.ACTIVE)!;
const fill = edit((frame) => new LeafAddCommand(leafScheme, frame.area!.children![0]!));
await bench('Putting another leaf into an opening', SIZES, fill, execute);
await bench(
  'Undoing it',
  SIZES,
  (size) => execute(fill(size)),
  () => DWPresenter.instance.undo(),
);
const divide = edit((frame) => {
  const area = frame.area!.children![0]!;
  new LeafDelCommand(PartUtil.retrieveLeafByArea(area)!).execute();
  const { left, top, right, height } = area.bounds;
  const y = top + height / 2;
  const ends = [
    { x: left, y },
    { x: right, y },
  ];
  return new StickAddCommand(
    sticks!.find(({ shape }) => shape === StickShape.HORIZONTAL)!,
    area,
    ends,
  );
});
await bench('Dividing an opening', SIZES, divide, execute);

const mullionOf = (frame: PartFrameData) => childrenOf(frame, PartCode.STICK)[0]!;
const lap = edit((frame) => {
  const [bar] = childrenOf(mullionOf(frame), PartCode.SECTION_STICK);
  return new StickJointChangeCommand(bar!.lapA!, LapTypeStick.DIVIDE_L);
});
await bench("Cutting the frame at a mullion's end", SIZES, lap, execute);
await bench(
  'Deleting a mullion',
  SIZES,
  edit((frame) => new StickDelCommand(mullionOf(frame))),
  execute,
);
await bench(
  'Deleting a frame',
  SIZES,
  edit((frame) => new FrameDelCommand(frame)),
  execute,
);
