/* { "include": ["Lumora/Grayed"], "keywords": ["GRAYED", "SILHOUETTE"] } */
// Draws pictures and letters with an outline. The first pass draws all outlines and shadows, the second draws all pictures and letters over them: so
// no letter's outline covers the letter beside it. `UMatOutline` writes into the vertices:
//
// uv1.xy   lower left corner of the picture's area in the texture
// uv1.zw   thickness of the outline on each axis, in texture coordinates
// uv2.xy   upper right corner of the picture's area in the texture
// uv2.zw   colour of the outline, two channels in each number: red * 256 + green, blue * 256 + opacity
//
// If the outline's opacity is 0, the quad is the copy that `UShadow` adds: the first pass draws it without an outline, the second leaves it out.

/// Returns the picture's opacity at a point of the texture; 0 outside the picture's own area.
float Cover(vec2 place) {
    vec2 isInside = step(uv1.xy, place) * step(place, uv2.xy);
    return texture(_MainTex, place).a * isInside.x * isInside.y;
}
vec4 Face() {
    vec2 isInside = step(uv1.xy, uv) * step(uv, uv2.xy);
    return Toned(texture(_MainTex, uv) * isInside.x * isInside.y);
}
vec4 EdgeColor() {
    vec2 pair = floor(uv2.zw + 0.5), high = floor(pair / 256.0);
    vec2 low = pair - high * 256.0;
    return vec4(high.x, low.x, high.y, low.y) / 255.0;
}
/// Returns the maximum opacity at six points around this one, 60 degrees apart. `turn` is the direction of the first, with the length 1.
float Around(vec2 reach, vec2 turn) {
    vec2 first = turn * reach, second = vec2(turn.x * 0.5 - turn.y * 0.866, turn.x * 0.866 + turn.y * 0.5) * reach;
    vec2 third = vec2(-turn.x * 0.5 - turn.y * 0.866, turn.x * 0.866 - turn.y * 0.5) * reach;
    return max(max(max(Cover(uv + first), Cover(uv - first)), max(Cover(uv + second), Cover(uv - second))), max(Cover(uv + third), Cover(uv - third)));
}
/// Returns the maximum opacity at up to `pairs` * 2 points around this one. Stops at the first that is opaque.
float Circle(vec2 reach, float pairs) {
    float cover = 0.0;
    for (float i = 0.0; i < pairs && cover < 0.99; ++i) {
        float angle = i / pairs * 3.1416;
        vec2 way = vec2(cos(angle), sin(angle)) * reach;
        cover = max(cover, max(Cover(uv + way), Cover(uv - way)));
    }
    return cover;
}
#pass
void main() {
    vec4 edge = EdgeColor();
    if (edge.a == 0.0) {
        color = Masked(Face());
        return;
    }
    // Reading the texture is expensive, so each step runs only if no opaque point was found yet.
    vec2 reach = uv1.zw, pixels = reach * vec2(textureSize(_MainTex, 0));
    float cover = Cover(uv);
    float width = max(pixels.x, pixels.y);
    if (width > 5.0) {
        if (cover < 0.99) cover = max(cover, Circle(reach, min(width * 2.0, 24.0)));
        if (cover < 0.99) cover = max(cover, Circle(reach * 0.5, 8.0));
    } else {
        // On a thin outline the gaps between twelve directions can't be seen.
        if (cover < 0.99) cover = max(cover, Around(reach, vec2(1.0, 0.0)));
        if (cover < 0.99) cover = max(cover, Around(reach, vec2(0.0, 1.0)));
        if (cover < 0.99) cover = max(cover, Around(reach * 0.5, vec2(1.0, 0.0)));
    }
    color = Masked(vec4(edge.rgb * edge.a, edge.a) * cover * tint.a);
}
#pass
void main() { color = EdgeColor().a == 0.0 ? vec4(0.0) : Masked(Face()); }
