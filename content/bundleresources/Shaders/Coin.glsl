// Coins: all that share the material turn once while _AnimationElapsed goes from 0 to 1.075 seconds. The texture tints
// them.

#ifdef VERTEX

uniform float _AnimationElapsed = 0.0;
uniform sampler2D _MainTexture;

void main() {
    float angle = 6.2831853 * _AnimationElapsed / 1.075;
    mat3 turn = mat3(cos(angle), 0.0, -sin(angle), 0.0, 1.0, 0.0, sin(angle), 0.0, cos(angle));
    vec3 tint = textureLod(_MainTexture, texture1, 0.0).rgb;
    PlaceLit(Bend(ToWorld(turn * position)), NormalToWorld(turn * normal), ToLight(color.rgb * tint));
}

#else

out vec4 result;

void main() { result = vec4(Lit(), 1.0); }

#endif
