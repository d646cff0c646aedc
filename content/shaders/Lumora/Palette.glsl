/* { "include": ["Lumora/SoftMaskDefault"] } */

// Red, green and blue of a corner hold hue, saturation and value: between two corners the hue runs through all others.
// uv goes from 0 to 1 across a ring; uv1.y tells how hard its rims are.

#pass
void main() {
    vec3 hsv = tint.rgb / max(tint.a, 0.001);
    vec3 wheel = clamp(abs(fract(hsv.r + vec3(0.0, 2.0, 1.0) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
    float rim = min(uv.x, 1.0 - uv.x) * 2.0;
    float alpha = uv1.y < 1.0 ? smoothstep(0.0, max(1.0 - uv1.y, 0.001), rim) : 1.0;
    alpha *= tint.a;
    color = Masked(vec4(hsv.b * mix(vec3(1.0), wheel, hsv.g) * alpha, alpha));
}
