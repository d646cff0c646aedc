/* { "blend": "Off", "properties": { "_CopyTex": "black", "_LuminanceSub": 0, "_BloomIntensity": 1.5 } } */

// The passes of the effects' camera: what is bright shines over its edges.

vec3 Around() {
    vec2 texel = 0.75 / vec2(textureSize(_MainTex, 0));
    return 0.25 * (texture(_MainTex, uv + texel).rgb + texture(_MainTex, uv - texel).rgb + texture(_MainTex, uv + vec2(texel.x, -texel.y)).rgb +
                   texture(_MainTex, uv + vec2(-texel.x, texel.y)).rgb);
}

#pass
// Luminance
void main() {
    vec3 c = texture(_MainTex, uv).rgb;
    color = vec4(c * clamp(dot(c, vec3(0.299, 0.587, 0.114)) - _LuminanceSub.x, 0.0, 1.0), 1.0);
}

#pass
// Blur
void main() { color = vec4(Around(), 1.0); }

#pass
// Add
void main() { color = vec4(texture(_CopyTex, uv).rgb + texture(_MainTex, uv).rgb, 1.0); }

#pass
// Bloom
void main() { color = vec4(texture(_CopyTex, uv).rgb + Around() * _BloomIntensity.x, 1.0); }
