/* {} */
// Tints a sprite of white and grey, but not the parts that are drawn in #FFE9C0: a light rim, which stands out from the field in every tint.
#pass
void main() {
    vec4 drawn = texture(_MainTex, uv);
    float rim = 4.0 * (drawn.r - drawn.b);  // in the rim, blue is a quarter lower than red; in white and grey both are equal
    color = drawn * mix(tint, vec4(tint.a), rim);
}
