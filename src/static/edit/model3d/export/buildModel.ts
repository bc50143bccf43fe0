import type { DesignModel } from '../geometry/ModelPart';
import type { OpeningDescription } from '../geometry/OpeningUtil';
import { describeOpenings } from './describeOpenings';
import { GlbModel } from './GlbModel';
import { type ExportOptions, ModelExporter } from './ModelExporter';

interface BuildOptions extends ExportOptions {
  /** Name of the picture that gives all surfaces their grain. */
  readonly grain: string;
  /** Its sashes open as those of a window. */
  readonly isWindow: boolean;
  /** Surfaces react to light. */
  readonly light: boolean;
}

/** The file of a model, and how its sashes open. @param place of its corner */
export async function buildModel(
  model: DesignModel,
  place: readonly [x: number, y: number, z: number],
  options: BuildOptions,
): Promise<{ glb: GlbModel; movements: OpeningDescription }> {
  const exporter = new ModelExporter(options);
  const project = await exporter.createProject(model, ...place);
  const glb = await GlbModel.create(project, options.light, options.grain);
  return { glb, movements: describeOpenings(project, exporter.frameInfos, options.isWindow) };
}
