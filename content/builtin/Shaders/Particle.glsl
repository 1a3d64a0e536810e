// Particles. They bend with the world. Nearer to the camera than _NearFade they grow transparent, and are gone at half of it.
#pragma blend premultiplied
#pragma cull off

#ifdef VERTEX

out vec2 place;
out vec4 paint;

uniform float _NearFade = 0.0;

void main() {
    place = texture1;
    gl_Position = ToScreen(Bend(ToWorld(position)));
    float share = _NearFade > 0.0 ? clamp(2.0 * gl_Position.w / _NearFade - 1.0, 0.0, 1.0) : 1.0;
    paint = vec4(color.rgb * color.a, color.a) * share;
}

#else

in vec2 place;
in vec4 paint;
out vec4 result;

uniform sampler2D _MainTexture;
uniform vec4 _Color = vec4(1.0);
uniform float _Glow = 0.0;  // 1: adds its light to what lies behind

void main() {
    result = texture(_MainTexture, place) * paint * vec4(_Color.rgb * _Color.a, _Color.a);
    result.a *= 1.0 - _Glow;
}

#endif
