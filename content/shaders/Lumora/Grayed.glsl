/* { "include": ["Lumora/SoftMaskDefault"], "properties": { "_Tint": [0.84, 0.89, 1, 1] } } */

// Draws pictures in grey, for what is disabled or locked: keeps only their brightness, tinted slightly blue by `_Tint`.
vec4 Gray(vec4 shown) { return vec4(dot(shown.rgb, vec3(0.299, 0.587, 0.114)) * _Tint.rgb, shown.a); }

/// Returns a colour of the texture times the vertex colour: in grey if the keyword GRAYED is on; if SILHOUETTE is on, only its opacity counts. For
/// the shaders of effects, which declare these keywords because a picture with an effect may be grey or a silhouette, too.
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
