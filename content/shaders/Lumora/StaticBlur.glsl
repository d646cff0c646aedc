/* { "include": ["Lumora/SoftMaskDefault"], "properties": { "_BlurTex": "black", "_BlurMix": 0.2 } } */

// A window onto a blurred picture of the screen, in the shape of the sprite, with some of the sprite's colour over it.

in vec2 onScreen;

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
