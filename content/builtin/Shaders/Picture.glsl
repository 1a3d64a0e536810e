// Pictures on a canvas.
//
// GRAYSCALE draws them grey. FILLED shows them from the left up to _fillAmount, for bars.
#pragma blend premultiplied
#pragma cull off
#pragma keywords GRAYSCALE FILLED

#ifdef VERTEX

out vec2 place, inside;
out vec4 paint;

void main() {
    place = texture1;
    inside = texture2;
    paint = vec4(color.rgb * color.a, color.a);
    gl_Position = ToScreen(ToWorld(position));
}

#else

in vec2 place, inside;
in vec4 paint;
out vec4 result;

uniform sampler2D _MainTexture;
uniform vec4 _Color = vec4(1.0);
uniform float _fillAmount = 1.0;

void main() {
#ifdef FILLED
    if (!(inside.x < _fillAmount)) discard;  // shows nothing when it is no number
#endif
    result = texture(_MainTexture, place) * paint * vec4(_Color.rgb * _Color.a, _Color.a);
#ifdef GRAYSCALE
    result.rgb = vec3(dot(result.rgb, vec3(0.30, 0.59, 0.11)));
#endif
}

#endif
