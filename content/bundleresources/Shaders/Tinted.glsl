// As in the world; the texture tints it all.

#ifdef VERTEX

uniform sampler2D _MainTexture;

void main() {
    vec3 tint = textureLod(_MainTexture, vec2(0.5), 0.0).rgb;
    PlaceLit(Bend(ToWorld(position)), NormalToWorld(normal), ToLight(color.rgb * tint));
}

#else

out vec4 result;

void main() { result = vec4(Lit(), 1.0); }

#endif
