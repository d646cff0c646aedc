/* { "include": ["Lumora/SoftMaskDefault"] } */

// Draws the colours of a `UPalette`. The vertex colours hold hue, saturation and value in place of red, green and blue, so that the hue changes
// evenly from vertex to vertex.
//
// uv.x    runs from 0 at the inner edge of a ring to 1 at the outer one
// uv1.y   how hard both edges are: 1 for hard edges; 0 if they fade out up to the middle of the ring

#pass
void main() {
    vec3 hsv = tint.rgb / max(tint.a, 0.001);
    vec3 wheel = clamp(abs(fract(hsv.r + vec3(0.0, 2.0, 1.0) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
    float rim = min(uv.x, 1.0 - uv.x) * 2.0;
    float alpha = uv1.y < 1.0 ? smoothstep(0.0, max(1.0 - uv1.y, 0.001), rim) : 1.0;
    alpha *= tint.a;
    color = Masked(vec4(hsv.b * mix(vec3(1.0), wheel, hsv.g) * alpha, alpha));
}
