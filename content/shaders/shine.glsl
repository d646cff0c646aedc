/* { "include": ["Lumora/SoftMaskDefault"], "properties": { "_Shine": [-1, 0, 0, 0] } } */
// Draws pictures and letters with a slanted band of light over them. `_Shine` is the band's position at the lower edge of the screen: 0 at the left,
// 1 at the right. Higher up, the band lies farther to the left.
#pass
void main() {
    vec4 shown = texture(_MainTex, uv) * tint;
    float way = abs((gl_FragCoord.x + 0.4 * gl_FragCoord.y) / _Target.x - _Shine.x);
    shown.rgb = mix(shown.rgb, vec3(shown.a), 0.8 * (1.0 - smoothstep(0.03, 0.09, way)));
    color = Masked(shown);
}
