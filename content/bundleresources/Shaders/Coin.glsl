// Coins: all that share the material turn once while _AnimationElapsed goes from 0 to 1.075 seconds. The texture tints
// them. Behind the runner they vanish, so that none covers the picture.

#ifdef VERTEX

uniform float _AnimationElapsed = 0.0;
uniform sampler2D _MainTexture;

void main() {
    float angle = 6.2831853 * _AnimationElapsed / 1.075;
    mat3 turn = mat3(cos(angle), 0.0, -sin(angle), 0.0, 1.0, 0.0, sin(angle), 0.0, cos(angle));
    vec3 tint = textureLod(_MainTexture, texture1, 0.0).rgb;
    float size = clamp(1.5 + ToWorld(vec3(0.0)).z - _ViewPoint.z, 0.0, 1.0);
    PlaceLit(Bend(ToWorld(turn * position * size)), NormalToWorld(turn * normal), ToLight(color.rgb * tint));
}

#else

out vec4 result;

void main() { result = vec4(Lit(), 1.0); }

#endif
