// Texts in the world. The texture holds how far each point lies from a letter's edge.
#pragma blend premultiplied
#pragma cull off

#ifdef VERTEX

out vec2 place;
out vec4 paint;
flat out float edge;

void main() {
    place = texture1;
    edge = texture2.x;
    paint = vec4(color.rgb * color.a, color.a);
    gl_Position = ToScreen(Bend(ToWorld(position)));
}

#else

in vec2 place;
in vec4 paint;
flat in float edge;
out vec4 result;

uniform sampler2D _MainTexture;
uniform vec4 _Color = vec4(1.0);

void main() {
    result = paint * vec4(_Color.rgb * _Color.a, _Color.a) * Cover(_MainTexture, place, edge);
}

#endif
