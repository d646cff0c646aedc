/* { "keywords": ["_BRICKFLASH_ON", "_SLIMEFLASH_ON", "_ENABLEDIRFLASH_ON", "_SCALEFLASH_ON"],
     "properties": { "_Flash": 0, "_FlashColor": [1, 1, 1, 1], "_FlashPlace": [0, 0, 1, 1] } } */

// Lights up a sprite that was just hit. The keyword that is on selects how (`BrickHitEffect` in core/data/BrickConfig.h); with `_BRICKFLASH_ON` the
// whole sprite lights up evenly. `_Flash` is the strength, which falls to 0. `_FlashPlace` is the sprite's position (x, y) and its size in the world.

in vec2 place;  // position within the sprite, from -0.5 to 0.5 on both axes

/// Returns how much of the flash this pixel gets, from 0 to 1.
float Share() {
#if defined(_SLIMEFLASH_ON)
    return 0.5 + 0.5 * sin(14.0 * place.y + 9.0 * _Flash.x);  // horizontal stripes that move up
#elif defined(_ENABLEDIRFLASH_ON)
    return clamp(0.5 + place.y, 0.0, 1.0);  // brighter towards the top
#elif defined(_SCALEFLASH_ON)
    return smoothstep(0.25, 0.0, abs(length(place) - 0.7 * (1.0 - _Flash.x)));  // a ring that grows as the flash fades
#else
    return 1.0;
#endif
}

#vertex
out vec2 place;
vec4 Place(vec3 corner) {
    place = (corner.xy - _FlashPlace.xy) / _FlashPlace.zw;
    return _ViewProjection * vec4(corner, 1.0);
}

#pass
void main() {
    color = texture(_MainTex, uv) * tint;
    color.rgb = mix(color.rgb, _FlashColor.rgb * color.a, _Flash.x * _FlashColor.a * Share());
}
