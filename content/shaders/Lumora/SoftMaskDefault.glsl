/* { "keywords": ["ALPHA_CLIP", "ROUNDMASK", "SOFTMASK"],
     "properties": { "_RoundMaskInfo": [0, 0, 0, 0], "_SoftMaskTex": "white", "_MaskInteraction": [0, 0, 0, 0] } } */

// The default shader for drawables inside soft and round masks. All other shaders whose pictures such masks can cut off include this one, and pass
// the colour that they have computed through `Masked`.

/// Returns what soft and round masks leave of a colour.
vec4 Masked(vec4 shown) {
#ifdef ALPHA_CLIP
    if (shown.a < 0.004) discard;  // a mask's transparent pixels must not mark the stencil buffer
#endif
#ifdef ROUNDMASK
    // `_RoundMaskInfo` is the mask's centre (x, y), its radius and the width of its soft edge, in pixels of the screen. The edge lies inside.
    float depth = _RoundMaskInfo.z - distance(gl_FragCoord.xy, _RoundMaskInfo.xy);
    shown *= clamp(depth / max(_RoundMaskInfo.w, 1.0), 0.0, 1.0);
#endif
#ifdef SOFTMASK
    // The texture has a channel for each soft mask, the outermost in red. `_MaskInteraction` says for each channel what the drawable shows: 1 what
    // lies inside the mask, 2 what lies outside, 0 everything, because there is no such mask.
    vec4 inside = texture(_SoftMaskTex, gl_FragCoord.xy / _Target.xy);
    vec4 shares = mix(vec4(1.0), mix(inside, 1.0 - inside, step(1.5, _MaskInteraction)), step(0.5, _MaskInteraction));
    shown *= shares.x * shares.y * shares.z * shares.w;
#endif
    return shown;
}

#pass
void main() { color = Masked(texture(_MainTex, uv) * tint); }
