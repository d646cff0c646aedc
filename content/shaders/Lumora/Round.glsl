/* { "include": ["Lumora/Grayed"], "keywords": ["GRAYED", "SILHOUETTE"] } */
// Pictures with round corners, or the frame of such a shape.
//
// uv1   size of the shape with its soft edge, width of the frame, 1 / what the edge adds to the size
// uv2   radii: upper left, upper right, lower right, lower left
// uv3   where the picture lies in the texture: left, bottom, right, top

#pass
void main() {
    float fade = 0.5 / uv1.w;  // on each side
    vec2 place = ((uv - uv3.xy) / (uv3.zw - uv3.xy) - 0.5) * uv1.xy;
    vec2 radii = place.x < 0.0 ? uv2.xw : uv2.yz;
    float radius = place.y > 0.0 ? radii.x : radii.y;
    vec2 beyond = abs(place) - uv1.xy * 0.5 + fade + radius;
    float way = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - radius;

    // The edge lies outside, and the inner one of a frame inside. It is never narrower than a pixel.
    float width = max(fade, fwidth(way));
    float cover = clamp(0.5 - (way - fade * 0.5) / width, 0.0, 1.0) * clamp(0.5 + (way + uv1.z + fade * 0.5) / width, 0.0, 1.0);
    color = Masked(Toned(texture(_MainTex, uv)) * cover);
}
