/* { "include": ["Lumora/SoftMaskDefault"] } */

// The shape of a picture in one colour.
#pass
void main() { color = Masked(tint * texture(_MainTex, uv).a); }
