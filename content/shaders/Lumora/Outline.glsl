/* { "include": ["Lumora/SoftMaskDefault"] } */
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
    return texture(_MainTex, uv) * tint * isInside.x * isInside.y;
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
#pass
void main() {
    vec4 edge = EdgeColor();
    if (edge.a == 0.0) {
        color = Masked(Face());
        return;
    }
    // Twelve directions: no letter of ours shows where there are no others. Most places are near the middle of a stroke and need but a few looks.
    float cover = Cover(uv);
    if (cover < 0.99) cover = max(cover, Around(uv1.zw, vec2(1.0, 0.0)));
    if (cover < 0.99) cover = max(cover, Around(uv1.zw, vec2(0.0, 1.0)));
    if (cover < 0.99) cover = max(cover, Around(uv1.zw * 0.5, vec2(1.0, 0.0)));
    color = Masked(vec4(edge.rgb * edge.a, edge.a) * cover * tint.a);
}
#pass
void main() { color = EdgeColor().a == 0.0 ? vec4(0.0) : Masked(Face()); }
