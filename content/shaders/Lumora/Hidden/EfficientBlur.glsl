/* { "blend": "Off", "properties": { "size": 1 } } */

// One step of blurring the screen (ScreenCapture.cpp). Each pixel becomes the mean of five: itself, and four that are `size` pixels away on both
// axes. Each step draws into a texture of another size, which spreads the blur.

#pass
void main() {
    vec2 away = size.x / vec2(textureSize(_MainTex, 0));
    color = (texture(_MainTex, uv) + texture(_MainTex, uv + away) + texture(_MainTex, uv - away) + texture(_MainTex, uv + vec2(away.x, -away.y)) +
             texture(_MainTex, uv + vec2(-away.x, away.y))) / 5.0;
}
