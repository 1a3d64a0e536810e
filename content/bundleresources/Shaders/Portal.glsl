// A portal: a round window to another site, whose picture swirls at the rim.
#pragma blend premultiplied
#pragma cull off

#ifdef VERTEX

out vec2 place;

void main() {
    place = texture1 * 2.0 - 1.0;
    gl_Position = ToScreen(Bend(ToWorld(position)));
}

#else

in vec2 place;
out vec4 result;

uniform sampler2D _PortalThemeTex;
uniform float _CustomTime = 0.0;

void main() {
    float far = length(place);
    float angle = 0.15 * smoothstep(0.4, 1.0, far) * sin(6.2831853 * (0.25 * _CustomTime - far));
    vec2 turned = mat2(cos(angle), sin(angle), -sin(angle), cos(angle)) * place;
    float rim = smoothstep(0.82, 0.96, far);
    vec3 picture = mix(texture(_PortalThemeTex, turned * 0.5 + 0.5).rgb, vec3(1.0, 0.99, 0.97), rim);
    result = vec4(picture, 1.0) * smoothstep(1.0, 0.98, far);
}

#endif
