// What lies behind the run: sky, clouds and far hills. Neither lit nor hidden by fog, and drawn after the solid things
// that cover most of it.
//
// Its colour is that of its corners, its texture and _Color together; with _ColorEffect 1 it is _Color alone.
#pragma cull off
#pragma queue 2400

#ifdef VERTEX

out vec3 paint;
out vec2 place;

uniform vec4 _MainTextureOffset = vec4(0.0);

void main() {
    paint = color.rgb;
    place = texture1 + _MainTextureOffset.xy;
    gl_Position = ToScreen(Bend(ToWorld(position)));
}

#else

in vec3 paint;
in vec2 place;
out vec4 result;

uniform sampler2D _MainTexture;
uniform vec4 _Color = vec4(1.0);
uniform float _ColorEffect = 0.0;

void main() {
    vec3 picture = paint * texture(_MainTexture, place).rgb;
    result = vec4(mix(picture, vec3(1.0), _ColorEffect) * _Color.rgb, 1.0);
}

#endif
