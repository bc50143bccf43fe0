/**
 * Materials of a rendering scene file. Placeholders: {0} name of the material, {1} its texture file; for glass also the
 * grey levels {2} of refraction, {3} of reflection and {4} of fog.
 */
export abstract class D3MatConst {
  /** For profiles, sills and walls. */
  static get profile(): string {
    // Read through a getter because PROFILE and withCRLF stand further down: a static field would
    // be filled while the class is being defined, before those constants have their values.
    return withCRLF(PROFILE);
  }

  static get glass(): string {
    return withCRLF(GLASS);
  }

  /** For glass technics, insect screens and security mesh. */
  static get technics(): string {
    return withCRLF(TECHNICS);
  }
}

/**
 * Template literals hold a bare \n whatever line ends the source has, so no carriage return gets
 * doubled here. The result matches the blocks that createVRScene joins with CRLF.
 */
const withCRLF = (template: string): string => template.replaceAll('\n', '\r\n');

/** The picture file of a material. */
const picture = (gamma = '1'): string => `BitmapBuffer bb{0} {
filter_type=1;
filter_blur=1;
color_space=1;
gamma=${gamma};
maya_compatible=0;
interpolation=3;
file="{1}";
load_file=1;
ifl_start_frame=0;
ifl_playback_rate=1;
ifl_end_condition=0;
}`;

/**
 * Just the name is filled in here; {0} is plain text to the literal and stays for the later format
 * call. The node bb{0} has to come from picture in the same template.
 */
const texture = (name: string): string => `TexBitmap ${name}{0} {
alpha_from_intensity=0;
nouvw_color=AColor(0, 0, 0, 0);
placement_type=0;
u=0;
v=0;
w=1;
h=1;
bitmap=bb{0};
}`;

/**
 * Its node is tcc{0} whatever the name, so a template can take it once; coat reads the diffuse
 * colour from there.
 */
const tint = (name: string): string => `TexCombineColor tcc{0} {
color=Color(0.5, 0.5, 0.5);
texture=${name}{0};
texture_multiplier=1;
}`;

/** What lets light through, or throws it back. */
interface Coat {
  /**
   * A number, or the name of a node that yields one: '1' in CLEAR, tcf{0} in OPAQUE.
   */
  readonly opacity: string;
  readonly reflect: string;
  readonly fresnel: string;
  readonly refract: string;
  /**
   * The index of refraction, while refract is the colour of the light let through: black lets none
   * pass.
   */
  readonly refraction: string;
  readonly fog: string;
}

/**
 * The outer material bears the bare name {0}, since createVRMat lists materials by it.
 * Placeholders within the coat's values are pasted along and filled with the rest.
 */
const coat = ({ fog, fresnel, opacity, reflect, refract, refraction }: Coat): string => `MtlSingleBRDF {0} {
brdf=mtl{0};
double_sided=1;
}
BRDFVRayMtl mtl{0} {
opacity=${opacity};
diffuse=tcc{0};
roughness=0;
self_illumination=AColor(0, 0, 0, 1);
self_illumination_gi=1;
brdf_type=1;
reflect=${reflect};
reflect_glossiness=1;
hilight_glossiness=1;
hilight_glossiness_lock=1;
fresnel=${fresnel};
fresnel_ior=1.6;
fresnel_ior_lock=1;
reflect_subdivs=8;
reflect_trace=1;
reflect_depth=5;
reflect_exit_color=Color(0, 0, 0);
hilight_soften=0;
reflect_dim_distance_on=0;
reflect_dim_distance=100;
reflect_dim_distance_falloff=0;
reflect_affect_alpha=0;
anisotropy=0;
anisotropy_rotation=0;
anisotropy_derivation=0;
anisotropy_axis=2;
refract=${refract};
refract_ior=${refraction};
refract_glossiness=1;
refract_subdivs=8;
refract_trace=1;
refract_depth=5;
refract_exit_color_on=0;
refract_exit_color=Color(0, 0, 0);
refract_affect_alpha=0;
refract_affect_shadows=1;
dispersion_on=0;
dispersion=50;
fog_color=${fog};
fog_mult=1;
fog_bias=0;
fog_unit_scale_on=1;
translucency=0;
translucency_color=AColor(1, 1, 1, 1);
translucency_light_mult=1;
translucency_scatter_dir=1;
translucency_scatter_coeff=0;
translucency_thickness=1000;
option_double_sided=1;
option_reflect_on_back=0;
option_glossy_rays_as_gi=1;
option_cutoff=0.001;
option_use_irradiance_map=1;
option_energy_mode=0;
option_fix_dark_edges=1;
}`;

/**
 * The picture reaches the diffuse colour through texBmp, tb and tcc1. MtlOverride gives indirect
 * light the plain grey gimtl instead, so the profile's colour doesn't tint its surroundings.
 */
const PROFILE = `
MtlSingleBRDF {0} {
brdf=BRDFDif{0};
double_sided=1;
}
MtlOverride BRDFDif{0} {
base_mtl=base1{0};
gi_mtl=gimtl{0};
}
MtlSingleBRDF base1{0} {
brdf=BRDF{0};
}
BRDFVRayMtl BRDF{0} {
diffuse=tcc1{0};
reflect=tcc2{0};
reflect_glossiness=0.85;
metalness=0.25;
hilight_glossiness_lock=1;
fresnel=1;
fresnel_ior=1.6;
fresnel_ior_lock=1;
reflect_subdivs=8;
}
TexCombineColor tcc1{0} {
color=Color(0.5, 0.5, 0.5);
texture=tb{0};
texture_multiplier=1;
}
ColorCorrection tb{0} {
texture_map=texBmp{0};
saturation=0;
hue_tint=AColor(0, 0, 0, 1);
lightness_mode=1;
brightness=0;
adv_brightness=1.0;
}
TexBitmap texBmp{0} {
nouvw_color=AColor(0, 0, 0, 0);
bitmap=bb{0};
}
${picture()}
MtlSingleBRDF gimtl{0} {
brdf=BRDFDif2{0};
}
BRDFVRayMtl BRDFDif2{0} {
diffuse=AColor(0.7, 0.7, 0.7, 1);
}
TexCombineColor tcc2{0} {
color=Color(0.3137255, 0.3137255, 0.3137255);
texture=tf1{0};
texture_multiplier=1;
}
TexFalloff tf1{0} {
color1=AColor(0.3137255, 0.3137255, 0.3137255, 1);
color2=AColor(0.3921569, 0.3921569, 0.3921569, 1);
blend_input=tbc{0};
}
TexBezierCurve tbc{0} {
input_float=tf2{0}::blend_output;
points=ListFloatHex("ZIPC3000000011000000eJxjYMAFGuwhGBUAAB2KAX8=");
types=ListIntHex("ZIPC080000000B000000eJxjYIAAAAAIAAE=");
}
TexFalloff tf2{0} {
color1=AColor(0.3137255, 0.3137255, 0.3137255, 1);
color2=AColor(0.3921569, 0.3921569, 0.3921569, 1);
}
`;

/**
 * One level fills all three channels, which keeps it grey: a reflection of 0.1 gives AColor(0.1,
 * 0.1, 0.1, 1).
 */
const CLEAR: Coat = {
  opacity: '1',
  reflect: 'AColor({3}, {3}, {3}, 1)',
  fresnel: '0',
  refract: 'AColor({2}, {2}, {2}, 1)',
  refraction: '1.005',
  fog: 'Color({4}, {4}, {4})',
};

/**
 * The line breaks at both ends keep the text apart from its neighbours, as createVRScene joins
 * surfaces with nothing between them.
 */
const GLASS = `
${coat(CLEAR)}
${tint('tb')}
${texture('tb')}
${picture()}
`;

/**
 * Black for both reflect and refract, so that what shows through is decided by opacity alone.
 */
const OPAQUE: Coat = {
  opacity: 'tcf{0}',
  reflect: 'AColor(0, 0, 0, 1)',
  fresnel: '1',
  refract: 'AColor(0, 0, 0, 1)',
  refraction: '1.6',
  fog: 'Color(1, 1, 1)',
};

/**
 * One picture serves twice: its alpha goes through tb1, tft and tcf to the opacity, its colour
 * through tb2 and tcc to the diffuse part.
 */
const TECHNICS = `
${coat(OPAQUE)}
TexCombineFloat tcf{0} {
value=1;
texture=tft{0};
texture_multiplier=1;
texture_clamp=1;
}
TexFloatToColor tft{0} {
input=tb1{0}::out_alpha;
}
${texture('tb1')}
${picture('0.45455')}
${tint('tb2')}
${texture('tb2')}
`;
