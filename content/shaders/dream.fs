// The background of a board: an evening sky with soft lights and stars.
uniform vec4 size;                   // of the picture, in pixels
out vec4 color;

float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }

void main() {
    vec2 p = gl_FragCoord.xy / size.xy;
    vec2 q = (p - 0.5) * vec2(size.x / size.y, 1.0);
    vec3 c = mix(vec3(0.72, 0.47, 0.68), vec3(0.37, 0.29, 0.62), smoothstep(0.0, 0.45, p.y));
    c = mix(c, vec3(0.13, 0.13, 0.35), smoothstep(0.35, 1.0, p.y));
    float band = sin(q.x * 2.3 + sin(q.y * 3.1) * 1.2) * sin(q.y * 4.2 - q.x * 1.7 + 1.0);
    c += vec3(0.10, 0.06, 0.13) * smoothstep(0.0, 1.0, band) * (0.4 + p.y);
    c += vec3(0.20, 0.13, 0.20) * exp(-dot(q, q) * 3.0);               // a glow in the middle
    for (int k = 0; k < 3; k++) {                                      // small stars, then bigger and softer lights
        float n = 14.0 + 16.0 * float(k);
        vec2 g = q * n, i = floor(g), f = fract(g) - 0.5;
        float h = hash(i + 31.0 * float(k));
        vec2 o = (vec2(hash(i + 3.0), hash(i + 7.0)) - 0.5) * (k == 0 ? 0.3 : 0.6);   // the light's offset, too small to leave the cell
        float d = length(f - o);
        float light = k == 0 ? 0.16 - 0.16 * smoothstep(0.10, 0.20 + 0.15 * hash(i), d) : 1.0 - smoothstep(0.0, 0.10, d);
        if (h > (k == 0 ? 0.82 : 0.93)) c += vec3(1.0, 0.93, 0.82) * light * (0.4 + 0.6 * hash(i + 1.0));
    }
    color = vec4(c, 1.0);
}
