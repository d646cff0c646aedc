/* { "properties": { "_Softness": 1 } } */

// The shape of a soft mask into one channel of its texture. Neighbours on one channel add up.

#pass
void main() { color = vec4(min(texture(_MainTex, uv).a * tint.a * _Softness.x, 1.0)); }
