/* { "include": ["Lumora/Grayed"], "keywords": ["GRAYED", "SILHOUETTE"] } */
// Edges around pictures and letters. First all edges and shadows, then all faces: no letter's edge eats into the one before it.
//
// uv1   lower left corner of the picture's own rectangle in the texture, and how far the edge reaches there
// uv2   its upper right corner, and the edge's colour: red and green in one number, blue and opacity in the other, 8 bits each
//
// A shape whose edge has no opacity is a shadow: it lies among the edges, in its own colour.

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
/// The largest opacity in six directions, the first of them along x once `turn` has turned it.
float Around(vec2 reach, vec2 turn) {
    vec2 first = turn * reach, second = vec2(turn.x * 0.5 - turn.y * 0.866, turn.x * 0.866 + turn.y * 0.5) * reach;
    vec2 third = vec2(-turn.x * 0.5 - turn.y * 0.866, turn.x * 0.866 - turn.y * 0.5) * reach;
    return max(max(max(Cover(uv + first), Cover(uv - first)), max(Cover(uv + second), Cover(uv - second))), max(Cover(uv + third), Cover(uv - third)));
}
/// The same in twice as many directions as it is told.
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
    // Most places are near the middle of a stroke and need but a few looks.
    vec2 reach = uv1.zw, pixels = reach * vec2(textureSize(_MainTex, 0));
    float cover = Cover(uv);
    float width = max(pixels.x, pixels.y);
    if (width > 5.0) {
        if (cover < 0.99) cover = max(cover, Circle(reach, min(width * 2.0, 24.0)));
        if (cover < 0.99) cover = max(cover, Circle(reach * 0.5, 8.0));
    } else {
        // Twelve directions: no narrow edge of ours shows where there are no others.
        if (cover < 0.99) cover = max(cover, Around(reach, vec2(1.0, 0.0)));
        if (cover < 0.99) cover = max(cover, Around(reach, vec2(0.0, 1.0)));
        if (cover < 0.99) cover = max(cover, Around(reach * 0.5, vec2(1.0, 0.0)));
    }
    color = Masked(vec4(edge.rgb * edge.a, edge.a) * cover * tint.a);
}
#pass
void main() { color = EdgeColor().a == 0.0 ? vec4(0.0) : Masked(Face()); }
