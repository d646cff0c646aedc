/* { "keywords": ["ALPHA_CLIP", "ROUNDMASK", "SOFTMASK"],
     "properties": { "_RoundMaskInfo": [0, 0, 0, 0], "_SoftMaskTex": "white", "_MaskInteraction": [0, 0, 0, 0] } } */

// What masks leave of a colour. All shaders of the interface that masks can cut include this.
vec4 Masked(vec4 shown) {
#ifdef ALPHA_CLIP
    if (shown.a < 0.004) discard;  // what is not seen leaves no mark in the stencil
#endif
#ifdef ROUNDMASK
    // Middle, radius and softness on the screen; the soft edge lies inside.
    float depth = _RoundMaskInfo.z - distance(gl_FragCoord.xy, _RoundMaskInfo.xy);
    shown *= clamp(depth / max(_RoundMaskInfo.w, 1.0), 0.0, 1.0);
#endif
#ifdef SOFTMASK
    // A channel for each depth: 1 shows its inside, 2 its outside, 0 all.
    vec4 inside = texture(_SoftMaskTex, gl_FragCoord.xy / _Target.xy);
    vec4 shares = mix(vec4(1.0), mix(inside, 1.0 - inside, step(1.5, _MaskInteraction)), step(0.5, _MaskInteraction));
    shown *= shares.x * shares.y * shares.z * shares.w;
#endif
    return shown;
}

#pass
void main() { color = Masked(texture(_MainTex, uv) * tint); }
