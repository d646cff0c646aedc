/* { "include": ["Lumora/SoftMaskDefault"] } */

// Fills the shape of a picture with the vertex colour.
#pass
void main() { color = Masked(tint * texture(_MainTex, uv).a); }
