import { executeInstructions, type Renderer } from 'pixi.js';

/**
 * Each frame is drawn as a group by itself, whose place and colour the graphics card is told. Nearly all have those of the
 * sketch around them, which it knows.
 */
export function shareSettings({ globalUniforms, renderPipes }: Renderer): void {
  const pipe = renderPipes.renderGroup;
  const { execute } = pipe;
  pipe.execute = (group) => {
    const { worldColor, worldTransformMatrix } = globalUniforms.globalUniformData;
    const isKnown =
      group.worldColorAlpha === worldColor && group.worldTransform.equals(worldTransformMatrix);
    if (isKnown && group.isRenderable && !group.isCachedAsTexture) executeInstructions(group, renderPipes);
    else execute.call(pipe, group);
  };
}
