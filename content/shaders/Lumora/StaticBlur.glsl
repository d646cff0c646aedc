/* { "include": ["Lumora/SoftMaskDefault"], "properties": { "_BlurTex": "black", "_BlurMix": 0.2 } } */

// Shows a blurred picture of the screen, `_BlurTex`, within the shape of the sprite. `_BlurMix` is the share of the sprite's own colour, from 0 to 1.

in vec2 onScreen;  // position on the screen: from 0, 0 at the lower left corner to 1, 1 at the upper right one

#vertex
out vec2 onScreen;
vec4 Place(vec3 corner) {
    vec4 place = _ViewProjection * vec4(corner, 1.0);
    onScreen = place.xy / place.w * 0.5 + 0.5;
    return place;
}

#pass
void main() {
    vec4 shape = texture(_MainTex, uv) * tint;
    vec3 seen = texture(_BlurTex, onScreen).rgb;
    color = Masked(vec4(mix(seen * shape.a, shape.rgb, _BlurMix.x), shape.a));
}
