/* { "blend": "Off", "properties": { "_ImageMVP": "matrix", "_Source": [0, 0, 1, 1] } } */

// Copies a sprite into a page of the dynamic atlas (DynamicAtlasMgr.cpp).
//
// _Source     the sprite's area in its texture: left, bottom, width, height
// _ImageMVP   maps the unit square to the sprite's rectangle on the page, in clip space

#vertex
vec4 Place(vec3 corner) { return _ImageMVP * vec4(corner, 1.0); }

#pass
void main() { color = texture(_MainTex, _Source.xy + uv * _Source.zw); }
