/* { "include": ["Lumora/Grayed"], "keywords": ["GRAYED", "SILHOUETTE"] } */
// Draws pictures with round corners, or only a frame with round corners. `URound` writes into the vertices:
//
// uv1.xy   width and height of the shape, including its soft edge
// uv1.z    width of the frame; to show the whole picture, the length of the shape's shorter side
// uv1.w    1 / `URound::FallOffDistance`, by which the soft edge enlarges the shape on each axis
// uv2      radii of the corners: upper left, upper right, lower right, lower left
// uv3      the picture's area in the texture: left, bottom, right, top

#pass
void main() {
    float fade = 0.5 / uv1.w;  // width of the soft edge on each side
    vec2 place = ((uv - uv3.xy) / (uv3.zw - uv3.xy) - 0.5) * uv1.xy;
    vec2 radii = place.x < 0.0 ? uv2.xw : uv2.yz;
    float radius = place.y > 0.0 ? radii.x : radii.y;
    vec2 beyond = abs(place) - uv1.xy * 0.5 + fade + radius;
    float way = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - radius;

    // The soft edge begins at the border of the shape and lies outside. A frame has a second one, inside its hole. Neither is narrower than a pixel.
    float width = max(fade, fwidth(way));
    float cover = clamp(0.5 - (way - fade * 0.5) / width, 0.0, 1.0) * clamp(0.5 + (way + uv1.z + fade * 0.5) / width, 0.0, 1.0);
    color = Masked(Toned(texture(_MainTex, uv)) * cover);
}
