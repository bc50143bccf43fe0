/*
 * Darkens a finished picture in three passes: draw renders the scene's depth into one target,
 * turns that into a shade for each pixel in a second, and multiplies a smoothed copy of the shades
 * onto the canvas. Both full-screen passes use one triangle, whose material drawSheet swaps. The
 * scene has to be rendered with the same camera before draw is called.
 */
import {
  BufferAttribute,
  BufferGeometry,
  Camera,
  CustomBlending,
  DepthTexture,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  NearestFilter,
  type PerspectiveCamera,
  Scene,
  ShaderMaterial,
  type ShaderMaterialParameters,
  SrcColorFactor,
  Vector2,
  type WebGLRenderer,
  WebGLRenderTarget,
  ZeroFactor,
} from 'three';

/**
 * Also written into the shader's text with ".0" behind it, so it has to be a whole number.
 */
const SAMPLES = 16;

/**
 * Takes positions as clip coordinates and applies no matrix, so the camera of the sheet has no
 * influence.
 */
const CORNERS = 'varying vec2 place; void main() { place = uv; gl_Position = vec4(position.xy, 0.0, 1.0); }';

/** How much of the light around each point its neighbours take away. */
const GATHER = /* glsl */ `
  uniform sampler2D depths;
  uniform mat4 toView;
  uniform mat4 toClip;
  uniform vec2 pixel;
  uniform float reach;
  varying vec2 place;

  vec3 viewAt(vec2 at) {
    vec4 point = toView * vec4(vec3(at, texture2D(depths, at).r) * 2.0 - 1.0, 1.0);
    return point.xyz / point.w;
  }

  /** Along the surface, on the side where it goes on. Wide enough to pass over the round edges of bars. */
  vec3 stepFrom(vec3 point, vec2 way) {
    vec3 ahead = viewAt(place + way) - point;
    vec3 back = point - viewAt(place - way);
    return abs(ahead.z) < abs(back.z) ? ahead : back;
  }

  void main() {
    if (texture2D(depths, place).r >= 1.0) {
      gl_FragColor = vec4(1.0);
      return;
    }
    vec3 point = viewAt(place);
    vec2 wide = 2.5 * pixel;
    vec3 normal = normalize(cross(stepFrom(point, vec2(wide.x, 0.0)), stepFrom(point, vec2(0.0, wide.y))));
    // Around the point in a spiral. It starts at sixteen angles, which the next step brings together again.
    vec2 cell = mod(floor(gl_FragCoord.xy), 4.0);
    float turn = (mod(cell.x * 5.0 + cell.y * 10.0 + floor(cell.y * 0.5), 16.0) + 0.5) * 0.39269908;
    vec2 size = 0.5 * reach * vec2(toClip[0][0], toClip[1][1]) / -point.z;
    float shade = 0.0;
    for (int i = 0; i < ${SAMPLES}; i++) {
      float share = (float(i) + 0.5) / ${SAMPLES}.0;
      float angle = turn + float(i) * 2.3999632;
      vec3 way = viewAt(place + size * share * vec2(cos(angle), sin(angle))) - point;
      float far = dot(way, way);
      float near = max(1.0 - far / (reach * reach), 0.0);
      shade += near * near * max(dot(way, normal) - 0.03 * reach, 0.0) * inversesqrt(far + 0.0001);
    }
    gl_FragColor = vec4(vec3(1.0 - min(2.2 * shade / ${SAMPLES}.0, 0.85)), 1.0);
  }
`;

/** Smooths that out, but never across the border of a part. */
const LAY = /* glsl */ `
  uniform sampler2D depths;
  uniform sampler2D shades;
  uniform vec2 pixel;
  uniform float near;
  varying vec2 place;

  float distanceAt(vec2 at) {
    return near / (1.0 - texture2D(depths, at).r);
  }

  void main() {
    float depth = distanceAt(place);
    float sum = 0.0;
    float weights = 0.0;
    for (int x = -2; x < 2; x++) {
      for (int y = -2; y < 2; y++) {
        vec2 at = place + (vec2(float(x), float(y)) + 0.5) * pixel;
        float weight = max(1.0 - 30.0 * abs(distanceAt(at) - depth), 0.01);
        sum += weight * texture2D(shades, at).r;
        weights += weight;
      }
    }
    gl_FragColor = vec4(vec3(sum / weights), 1.0);
  }
`;

/**
 * Darkens corners, joints and gaps, where less of the room's light comes in: what stands before what can be seen from
 * the front, too. Costs about as much as drawing the scene once more.
 */
export class Crevices {
  private readonly depths = new WebGLRenderTarget(1, 1, { depthTexture: new DepthTexture(1, 1) });
  private readonly shades = new WebGLRenderTarget(1, 1, { depthBuffer: false });
  /**
   * Fills the depth buffer alone; the colours of that pass are never read.
   */
  private readonly solid = new MeshBasicMaterial({ colorWrite: false });
  private readonly gather: ShaderMaterial;
  private readonly lay: ShaderMaterial;
  private readonly page = new Scene();
  private readonly sheet: Mesh<BufferGeometry, ShaderMaterial>;
  private readonly camera = new Camera();
  private readonly size = new Vector2();

  /** @param reach how far away a part can still take light, in the units of the scene */
  constructor(
    private readonly renderer: WebGLRenderer,
    reach: number,
  ) {
    this.depths.texture.minFilter = this.depths.texture.magFilter = NearestFilter;
    const depths = { value: this.depths.depthTexture };
    // Both materials hold this same object, so setting it through gather in draw reaches lay as
    // well.
    const pixel = { value: new Vector2() };
    const common: ShaderMaterialParameters = { vertexShader: CORNERS, depthTest: false, depthWrite: false };
    // A sample counts less with distance, by (1 - far / reach²)²: at half the reach 0.75² =
    // 0.5625, from the full reach on nothing. The sum is capped at 0.85, so no pixel is darkened
    // below 0.15.
    this.gather = new ShaderMaterial({
      ...common,
      uniforms: {
        depths,
        pixel,
        toView: { value: new Matrix4() },
        toClip: { value: new Matrix4() },
        reach: { value: reach },
      },
      fragmentShader: GATHER,
    });
    // The blend factors give 0 * new + old * new: a shade of 0.6 over a colour of 0.5 leaves 0.3.
    // In the smoothing, a neighbour 0.033 units nearer or farther has only the weight 0.01 left,
    // which also keeps the divisor above zero.
    this.lay = new ShaderMaterial({
      ...common,
      uniforms: { depths, shades: { value: this.shades.texture }, pixel, near: { value: 0 } },
      fragmentShader: LAY,
      // Multiplies what is there already.
      transparent: true,
      blending: CustomBlending,
      blendSrc: ZeroFactor,
      blendDst: SrcColorFactor,
    });
    const corners = new BufferGeometry();
    // One triangle that reaches beyond the screen. Position runs from -1 to 3 while uv runs from 0
    // to 2, so uv is 1 exactly at the visible edge, where position is 1.
    corners.setAttribute('position', new BufferAttribute(new Float32Array([-1, -1, 0, 3, -1, 0, -1, 3, 0]), 3));
    corners.setAttribute('uv', new BufferAttribute(new Float32Array([0, 0, 2, 0, 0, 2]), 2));
    this.sheet = new Mesh(corners, this.gather);
    this.sheet.frustumCulled = false;
    this.page.add(this.sheet);
  }

  /** Over what has just been drawn of the same scene. Clear parts cast nothing: they are those that write no depth. */
  draw(scene: Scene, camera: PerspectiveCamera): void {
    const { gather, lay, renderer, size } = this;
    // In device pixels, so that a texel of either target matches a pixel of the canvas.
    renderer.getDrawingBufferSize(size);
    this.depths.setSize(size.x, size.y);
    this.shades.setSize(size.x, size.y);

    const clear: Mesh[] = [];
    scene.traverseVisible((node) => {
      // One material without depthWrite among several is enough; nodes without a material are
      // passed over.
      if ([(node as Mesh).material ?? []].flat().some(({ depthWrite }) => !depthWrite)) clear.push(node as Mesh);
    });
    // The override material writes depth, so these would cast shade if they stayed. Only parts
    // found visible are in the list, so what the caller had hidden stays hidden afterwards.
    for (const part of clear) part.visible = false;
    scene.overrideMaterial = this.solid;
    renderer.setRenderTarget(this.depths);
    // Where nothing is drawn the depth has to be 1, which the shader takes as background and
    // leaves white, even if the caller has turned autoClear off.
    renderer.clear();
    renderer.render(scene, camera);
    scene.overrideMaterial = null;
    for (const part of clear) part.visible = true;

    (gather.uniforms.pixel!.value as Vector2).set(1 / size.x, 1 / size.y);
    // Copied on each draw, as the projection can change in between. The inverse leads from depth
    // back to view coordinates; the other sizes the spiral: with a factor of 2, a reach of 10 and
    // a point 100 away, 0.5 * 10 * 2 / 100 = 0.1 of the screen.
    (gather.uniforms.toView!.value as Matrix4).copy(camera.projectionMatrixInverse);
    (gather.uniforms.toClip!.value as Matrix4).copy(camera.projectionMatrix);
    renderer.setRenderTarget(this.shades);
    this.drawSheet(gather);

    // The shader takes near / (1 - depth) as the distance, which holds while far is much greater:
    // near 1 and depth 0.99 give 100.
    lay.uniforms.near!.value = camera.near;
    renderer.setRenderTarget(null);
    const { autoClear } = renderer;
    // Otherwise rendering the sheet would first wipe the picture it is meant to darken.
    renderer.autoClear = false;
    this.drawSheet(lay);
    renderer.autoClear = autoClear;
  }

  dispose(): void {
    this.depths.depthTexture?.dispose();
    for (const part of [this.depths, this.shades, this.solid, this.gather, this.lay, this.sheet.geometry])
      part.dispose();
  }

  /**
   * Draws into whichever target is set, so setRenderTarget has to come first.
   */
  private drawSheet(material: ShaderMaterial): void {
    this.sheet.material = material;
    this.renderer.render(this.page, this.camera);
  }
}
