/* { "properties": { "_Softness": 1 } } */

// Draws the shape of a soft mask (USoftMask.cpp) into one channel of the mask texture. Masks at the same depth of nesting share a channel.
// `_Softness` is a factor for the opacity: the higher it is, the harder is the mask's edge.

#pass
void main() { color = vec4(min(texture(_MainTex, uv).a * tint.a * _Softness.x, 1.0)); }
