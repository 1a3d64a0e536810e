// Particles. They bend with the world.
#pragma blend premultiplied
#pragma cull off

#ifdef VERTEX

out vec2 place;
out vec4 paint;

void main() {
    place = texture1;
    paint = vec4(color.rgb * color.a, color.a);
    gl_Position = ToScreen(Bend(ToWorld(position)));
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
