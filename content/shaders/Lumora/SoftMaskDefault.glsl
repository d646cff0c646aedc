/* { "keywords": ["ROUNDMASK"], "properties": { "_RoundMaskInfo": [0, 0, 0, 0] } } */

// What masks leave of a colour. All shaders of the interface that masks can cut include this.
vec4 Masked(vec4 shown) {
#ifdef ROUNDMASK
    // Middle, radius and softness on the screen; the soft edge lies inside.
    float depth = _RoundMaskInfo.z - distance(gl_FragCoord.xy, _RoundMaskInfo.xy);
    shown *= clamp(depth / max(_RoundMaskInfo.w, 1.0), 0.0, 1.0);
#endif
    return shown;
}

#pass
void main() { color = Masked(texture(_MainTex, uv) * tint); }
