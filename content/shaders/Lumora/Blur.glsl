/* { "include": ["Lumora/Grayed"], "keywords": ["GRAYED", "SILHOUETTE"] } */
// Blurs a picture or text. `UBlurEffect` writes into the vertices:
//
// uv1.x   radius of the blur, in pixels of the texture
// uv1.y   1 for letters, around which everything is transparent; 0 for pictures, which keep their edges
// uv2     the area of the texture that may be read: left, bottom, right, top. What lies beside the picture there must not be mixed in.

#pass
void main() {
    const int REACH = 4;
    vec2 pixel = 1.0 / vec2(textureSize(_MainTex, 0));
    vec2 low = uv2.xy + pixel * 0.5, high = max(uv2.zw - pixel * 0.5, low);
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int x = -REACH; x <= REACH; ++x)
        for (int y = -REACH; y <= REACH; ++y) {
            vec2 way = vec2(x, y) / float(REACH);
            float weight = exp(-3.0 * dot(way, way));
            vec2 place = uv + way * uv1.x * pixel, nearest = clamp(place, low, high);
            if (uv1.y < 0.5 || place == nearest) sum += texture(_MainTex, nearest) * weight;
            weights += weight;
        }
    color = Masked(Toned(sum / weights));
}
