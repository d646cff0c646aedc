/* { "blend": "Off", "properties": {
    "_CharacterTex": "black", "_NormalTex": "black", "_BrokenIntensity": 1, "_EffectTex": "black", "_GradTex": "white", "_Map_pow": 1,
    "_Brightness": 1, "_Saturation": 1, "_Contrast": 1,
    "_Center": [0.5, 0.5, 0, 0], "_ResolutionRatio": 1, "_CircleSize": 0.25, "_CircleLittleSize": 0.1,
    "_EdgeColor": [1, 1, 1, 1], "_EdgeWidth": 0.15, "_EdgeIntensity": 1,
    "_CovIntensity": -1, "_CovRatio": 0,
    "_WaveEffectCenter": [0.5, 0.5, 0, 0], "_WaveColor": [0.5, 0.5, 0.5, 1], "_Params1": [1, 1, 1, 0], "_Params2": [1, 1, 0.5, 0.7], "_Params3": [1, 1, 1, 0],
    "_S_Intensity": 20, "_S_Ratio": 0, "_S_Center": [0.5, 0.5, 0, 0], "_S_ResolutionRatio": 1, "_S_CircleSize": 0.25,
    "_TV_Speed": 0, "_TV_Fade": 0, "_TV_Flash": 0,
    "_OneLevelEndParams": [0.5, 0.5, 1, 1], "_TwoLevelEndParams": [0.5, 0.5, 1, 1], "_ThreeLevelEndParams": [0, 0, 0, 0], "_FourLevelStartParams": [0, 0, 0, 0]
} } */

// The full-screen effects of the battle, one in each pass. `MainCameraRender` (battle/combat/CameraPasses.h) draws the passes and sets the
// properties. Each pass is named after its value of `PostProcessEnum`, except for the first. Distances from a point are in screen widths, so that
// circles are round.

const vec3 NIGHT = vec3(0.055, 0.07, 0.22);

vec4 Picture(vec2 place) { return texture(_MainTex, clamp(place, 0.0, 1.0)); }
float Luminance(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }
vec2 FromCentre(vec2 centre, float heightOverWidth) { return (uv - centre) * vec2(1.0, heightOverWidth); }
float Random(vec2 seed) { return fract(sin(dot(seed, vec2(12.9898, 78.233))) * 43758.5453); }

/// Shows the picture only within a hole with a glowing rim, and darkness around it. `outside` is the distance from the rim, negative inside the hole.
vec4 ThroughHole(float outside) {
    float rim = smoothstep(-0.045, 0.0, outside) * (1.0 - smoothstep(0.0, 0.012, outside));
    vec3 seen = mix(Picture(uv).rgb, NIGHT * 0.25, smoothstep(0.0, 0.012, outside));
    return vec4(seen + rim * vec3(0.45, 0.38, 0.18), 1.0);
}

#pass
// Merges the pictures of three cameras: draws the character over the world, and adds the glowing effects.
void main() {
    vec4 world = Picture(uv), character = texture(_CharacterTex, uv);
    color = vec4(world.rgb * (1.0 - character.a) + character.rgb + texture(_EffectTex, uv).rgb * _Map_pow.x, 1.0);
}

#pass
// Grey: takes all colour out of the picture.
void main() { color = vec4(vec3(Luminance(Picture(uv).rgb)), 1.0); }

#pass
// BSC: changes brightness, saturation and contrast.
void main() {
    vec3 c = Picture(uv).rgb * _Brightness.x;
    c = mix(vec3(Luminance(c)), c, _Saturation.x);
    color = vec4(mix(vec3(0.5), c, _Contrast.x), 1.0);
}

#pass
// TimeStop: makes the picture grey between two circles. The outer circle has a bright edge.
void main() {
    vec3 c = Picture(uv).rgb;
    float away = length(FromCentre(_Center.xy, _ResolutionRatio.x));
    float inRing = step(_CircleLittleSize.x, away) * step(away, _CircleSize.x);
    c = mix(c, vec3(Luminance(c)) * vec3(0.8, 0.88, 1.05), inRing);
    float edge = 1.0 - smoothstep(0.0, max(_EdgeWidth.x, 0.001), abs(away - _CircleSize.x));
    color = vec4(c + _EdgeColor.rgb * edge * edge * _EdgeIntensity.x, 1.0);
}

#pass
// Cov: opens the view at the start of a battle, in a hole that grows from the middle of the screen.
void main() {
    float away = length(FromCentre(vec2(0.5), 1.78)), reach = _CovRatio.x * 1.15;
    // Before the hole opens, the screen turns from white, which the change of scenes has left, to dark blue and then nearly black.
    vec3 dusk = mix(mix(vec3(1.0), NIGHT * 3.0, smoothstep(-1.0, 2.5, _CovIntensity.x)), NIGHT * 0.25, smoothstep(1.0, 5.0, _CovIntensity.x));
    color = _CovIntensity.x < 6.0 ? vec4(dusk, 1.0) : ThroughHole(away - reach);
}

#pass
// WaveEffect: distorts the picture by a ripple that spreads from a point. Here distances are in screen heights.

/// Returns the height of the wave at this distance from its centre, from -1 to 1; 0 before the wave has arrived and after it has passed.
float Height(float away) {
    float time = _WaveEffectCenter.z - away * _Params1.z;
    return time <= 0.0 || time >= 1.0 ? 0.0 : texture(_GradTex, vec2(time, 0.5)).a * 2.0 - 1.0;
}
void main() {
    vec2 way = uv * _Params1.xy - _WaveEffectCenter.xy;
    float away = length(way * _Params3.xy) * _Params3.z;
    float fades = 1.0 - smoothstep(0.2, 0.5, _WaveEffectCenter.z);  // the effect is shown for half a second
    float slope = (Height(away + 0.01) - Height(away - 0.01)) * fades;
    vec2 shift = (away > 0.0001 ? way / away : vec2(0.0)) * slope * _Params2.xy * _Params2.z * 0.02;
    color = vec4(mix(Picture(uv + shift).rgb, _WaveColor.rgb, min(pow(abs(slope) * 1.5 * _Params2.w, 2.0), 0.3)), 1.0);
}

#pass
// SwitchWorld: inside a circle, shows the picture as a green circuit board with a grid of wires. The circle magnifies a little near its edge, but
// not further inside: there the balls, which are drawn over this picture, would fly beside their places.
void main() {
    vec2 way = FromCentre(_S_Center.xy, _S_ResolutionRatio.x);
    float away = length(way), size = max(_S_CircleSize.x, 0.0001), inside = 1.0 - smoothstep(size - 0.01, size, away);
    float bulge = inside * smoothstep(size - 0.3, size, away) * 0.004 * _S_Intensity.x * (1.0 - _S_Ratio.x);
    vec3 c = Picture(uv - (uv - _S_Center.xy) * bulge).rgb;
    vec2 grid = abs(fract(way * 14.0) - 0.5);
    float light = Luminance(c), wire = smoothstep(0.46, 0.5, max(grid.x, grid.y)) * 0.25;
    vec3 circuit = mix(vec3(0.01, 0.09, 0.08), vec3(0.45, 1.0, 0.72), light) + wire * vec3(0.1, 0.6, 0.4);
    float rim = 1.0 - smoothstep(0.0, 0.02, abs(away - size));
    color = vec4(mix(c, circuit, inside) + rim * vec3(0.3, 1.0, 0.7), 1.0);
}

#pass
// TVBroken: disturbs the picture like that of a broken television, with shifted lines, separated colours and noise.
void main() {
    float line = floor(uv.y * 60.0), beat = floor(_Time.x * 24.0 * max(_TV_Speed.x, 0.05));
    float torn = (Random(vec2(line, beat)) - 0.5) * step(0.72, Random(vec2(beat, line * 0.37))) * 0.22 * _TV_Fade.x;
    float shift = 0.012 * _TV_Fade.x;
    vec3 c = vec3(Picture(uv + vec2(torn + shift, 0)).r, Picture(uv + vec2(torn, 0)).g, Picture(uv + vec2(torn - shift, 0)).b);
    float noise = Random(uv * 400.0 + beat) - 0.5, scan = 0.88 + 0.12 * sin(uv.y * 900.0);
    color = vec4(mix(c, c * scan + noise * 0.25, _TV_Fade.x), 1.0);
}

#pass
// TVFlash: mixes the picture with light blue. White would dazzle, because battles are dark.
void main() { color = vec4(mix(Picture(uv).rgb, vec3(0.49, 0.59, 0.96), _TV_Flash.x), 1.0); }

#pass
// OneLevelEnd: shows the picture only through a round hole.
void main() { color = ThroughHole(length(FromCentre(_OneLevelEndParams.xy, _OneLevelEndParams.w)) - _OneLevelEndParams.z); }

#pass
// TwoLevelEnd: shows the picture only through a hole in the shape of a turning cogwheel.
void main() {
    vec2 way = FromCentre(_TwoLevelEndParams.xy, _TwoLevelEndParams.w);
    float tooth = smoothstep(-0.25, 0.25, sin(atan(way.y, way.x) * 12.0 + _Time.x * 1.5));
    color = ThroughHole(length(way) - _TwoLevelEndParams.z * (0.88 + 0.12 * tooth));
}

#pass
// ThreeLevelEnd: squeezes the picture into a bright horizontal line, which then shrinks to a point, like a television that is switched off.
void main() {
    float ratio = _ThreeLevelEndParams.x, open = max(1.0 - ratio * 1.25, 0.004), away = abs(uv.y - 0.5) * 2.0;
    vec3 c = Picture(vec2(uv.x, 0.5 + (uv.y - 0.5) / open)).rgb + vec3(ratio * 0.8);
    float out_ = smoothstep(0.8, 1.0, ratio), width = 1.0 - out_;
    float seen = step(away, open) * step(abs(uv.x - 0.5) * 2.0, width + 0.001);
    color = vec4(c * seen, 1.0);
}

#pass
// FourLevelStart: fades the picture to white.
void main() { color = vec4(mix(Picture(uv).rgb, vec3(1.0), _FourLevelStartParams.x), 1.0); }

#pass
// Broken: shows the picture as if through a broken pane. `_NormalTex`, the pane's normal map, says how far each point is shifted.
void main() {
    vec4 normal = texture(_NormalTex, uv);
    color = vec4(Picture(uv + (normal.xy - 0.5) * normal.a * 0.1 * _BrokenIntensity.x).rgb, 1.0);
}
