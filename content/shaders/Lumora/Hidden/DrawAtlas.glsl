/* { "blend": "Off", "properties": { "_ImageMVP": "matrix", "_Source": [0, 0, 1, 1] } } */

// A part of a texture into a place of an atlas page.

#vertex
vec4 Place(vec3 corner) { return _ImageMVP * vec4(corner, 1.0); }

#pass
void main() { color = texture(_MainTex, _Source.xy + uv * _Source.zw); }
