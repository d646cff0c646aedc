/* { "include": ["Lumora/SoftMaskDefault"], "properties": { "_Tint": [0.84, 0.89, 1, 1] } } */

// Disabled and locked: only the brightness stays, in the cool grey of the game.
vec4 Gray(vec4 shown) { return vec4(dot(shown.rgb, vec3(0.299, 0.587, 0.114)) * _Tint.rgb, shown.a); }

/// For shaders that draw an effect, too: what they show of the picture, by their keywords GRAYED and SILHOUETTE.
vec4 Toned(vec4 shown) {
#ifdef SILHOUETTE
    shown = vec4(shown.a);
#endif
#ifdef GRAYED
    return Gray(shown * tint);
#else
    return shown * tint;
#endif
}

#pass
void main() { color = Masked(Gray(texture(_MainTex, uv) * tint)); }
