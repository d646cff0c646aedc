/* { "include": ["Lumora/SoftMaskDefault"], "properties": { "_Tint": [0.84, 0.89, 1, 1] } } */

// Disabled and locked: only the brightness stays, in the cool grey of the game.
#pass
void main() {
    vec4 shown = texture(_MainTex, uv) * tint;
    shown.rgb = dot(shown.rgb, vec3(0.299, 0.587, 0.114)) * _Tint.rgb;
    color = Masked(shown);
}
