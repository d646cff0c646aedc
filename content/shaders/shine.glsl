/* { "include": ["Lumora/SoftMaskDefault"], "properties": { "_Shine": [-1, 0, 0, 0] } } */
// A slanted band of light over pictures and letters. `_Shine` is where it stands on the screen, from 0 at the left to 1 at the right.
#pass
void main() {
    vec4 shown = texture(_MainTex, uv) * tint;
    float way = abs((gl_FragCoord.x + 0.4 * gl_FragCoord.y) / _Target.x - _Shine.x);
    shown.rgb = mix(shown.rgb, vec3(shown.a), 0.8 * (1.0 - smoothstep(0.03, 0.09, way)));
    color = Masked(shown);
}
