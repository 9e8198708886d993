in vec2 uv;
flat in vec3 town;
flat in vec2 air;
in float solid;
flat in float side;
uniform sampler2D _Clouds;           // the cloud's slope (red, green), how open it is to the light (blue), and its outline (alpha)
out vec4 color;

const vec3 shade = vec3(0.345, 0.270, 0.560), moonlit = vec3(0.625, 0.525, 0.860), lamplit = vec3(0.86, 0.74, 1.0);

void main() {
    vec4 cloud = texture(_Clouds, uv);
    vec2 slope = cloud.rg * 2.0 - 1.0;
    vec3 n = vec3(slope.x * side, slope.y, sqrt(max(1.0 - dot(slope, slope), 0.0)));
    float moon = smoothstep(0.05, 1.0, dot(n, vec3(-0.35, 0.75, 0.56))) * (0.45 + 0.55 * cloud.b);
    float near = 1.0 - smoothstep(0.45, 0.98, air.x), lamps = max(dot(n, town), 0.0);
    vec3 c = mix(shade, moonlit, moon) * (1.0 - 0.14 * smoothstep(0.7, 1.0, air.x));
    c = mix(c, lamplit, near * (0.12 + 0.75 * lamps * lamps) * cloud.b);
    color = vec4(atNight(c, air.y), cloud.a * solid);
}
