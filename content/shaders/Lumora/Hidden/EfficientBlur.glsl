/* { "blend": "Off", "properties": { "size": 1 } } */

// One step of a blur: the mean of a place and its four diagonal neighbours. Between the steps the picture changes its size.

#pass
void main() {
    vec2 away = size.x / vec2(textureSize(_MainTex, 0));
    color = (texture(_MainTex, uv) + texture(_MainTex, uv + away) + texture(_MainTex, uv - away) + texture(_MainTex, uv + vec2(away.x, -away.y)) +
             texture(_MainTex, uv + vec2(-away.x, away.y))) / 5.0;
}
