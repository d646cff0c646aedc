/* { "blend": "Off", "properties": { "_CopyTex": "black", "_LuminanceSub": 0, "_BloomIntensity": 1.5 } } */

// Makes bright parts of a picture glow beyond their edges. `SideCameraRender` (battle/combat/CameraPasses.cpp) uses the passes for the picture of
// the glowing effects: it extracts what is bright, blurs that several times at half the size, and adds the result to the original, `_CopyTex`.

/// Returns the mean colour of the four diagonal neighbours.
vec3 Around() {
    vec2 texel = 0.75 / vec2(textureSize(_MainTex, 0));
    return 0.25 * (texture(_MainTex, uv + texel).rgb + texture(_MainTex, uv - texel).rgb + texture(_MainTex, uv + vec2(texel.x, -texel.y)).rgb +
                   texture(_MainTex, uv + vec2(-texel.x, texel.y)).rgb);
}

#pass
// Keeps only what is brighter than `_LuminanceSub`.
void main() {
    vec3 c = texture(_MainTex, uv).rgb;
    color = vec4(c * clamp(dot(c, vec3(0.299, 0.587, 0.114)) - _LuminanceSub.x, 0.0, 1.0), 1.0);
}

#pass
// Blurs the picture a little.
void main() { color = vec4(Around(), 1.0); }

#pass
// Adds the picture to `_CopyTex`.
void main() { color = vec4(texture(_CopyTex, uv).rgb + texture(_MainTex, uv).rgb, 1.0); }

#pass
// Blurs the picture once more, and adds it to `_CopyTex` with the strength `_BloomIntensity`.
void main() { color = vec4(texture(_CopyTex, uv).rgb + Around() * _BloomIntensity.x, 1.0); }
