// Who wears the crown: as in the world, but of gold. What is dark stays dark, so that his face can be read.

#ifdef VERTEX

void main() {
    vec3 paint = ToLight(color.rgb);
    float bright = dot(paint, vec3(0.30, 0.59, 0.11));
    vec3 gold = mix(vec3(0.60, 0.20, 0.0), vec3(0.95, 0.56, 0.04), sqrt(bright));
    PlaceLit(Bend(ToWorld(position)), NormalToWorld(normal), mix(paint, gold, smoothstep(0.02, 0.06, bright)));
}

#else

out vec4 result;

void main() { result = vec4(Lit(), 1.0); }

#endif
