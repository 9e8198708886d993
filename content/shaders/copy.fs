// BLUR: the mean of the pixels along a line, the middle ones counting most.
// SMOOTH: a pixel on an edge becomes the mean of the pixels along that edge, so that slanted edges lose their steps.
in vec2 uv;
uniform sampler2D _MainTex;
uniform vec4 _direction;             // from one sample to the next, in texture coordinates
out vec4 color;

#ifdef SMOOTH
uniform sampler2D picture;
uniform vec4 size;                   // of the picture, in pixels

float light(vec3 c) { return dot(c, vec3(0.30, 0.59, 0.11)); }

vec3 beside(vec2 pixels) { return textureLod(picture, uv + pixels / size.xy, 0.0).rgb; }

void main() {
    vec4 here = textureLod(picture, uv, 0.0);
    float middle = light(here.rgb);
    vec3 corners[4] = vec3[4](beside(vec2(-1.0, -1.0)), beside(vec2(1.0, -1.0)), beside(vec2(-1.0, 1.0)), beside(vec2(1.0, 1.0)));
    float a = light(corners[0]), b = light(corners[1]), c = light(corners[2]), d = light(corners[3]);
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    // The nearer an edge is to horizontal or vertical, the longer its steps, so sample further along it. Without an edge, smooth nothing.
    along = clamp(along / (min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03, 0.008)), -8.0, 8.0);
    vec3 near = (beside(along / 6.0) + beside(along / -6.0)) * 0.5;
    vec3 wide = near * 0.5 + (beside(along / 2.0) + beside(along / -2.0)) * 0.25;
    // If the wide mean is lighter or darker than all pixels around, it reaches beyond the edge: use the near mean.
    float least = min(middle, min(min(a, b), min(c, d))), most = max(middle, max(max(a, b), max(c, d)));
    vec3 mean = light(wide) < least || light(wide) > most ? near : wide;
    // Smooth only strong contrasts, so that grass and paving stay sharp.
    float edge = smoothstep(0.04, 0.12, most - least);
    vec3 smoothed = mix(here.rgb, mean, edge);
    vec3 around = (corners[0] + corners[1] + corners[2] + corners[3]) * 0.25;
    // The picture will be stretched, which blurs it. A little more contrast makes up for that, but on edges it would bring back the steps.
    color = vec4(smoothed + (smoothed - around) * mix(0.5, 0.2, edge), here.a);
}
#else
void main() {
#ifdef BLUR
    vec2 d = _direction.xy;
    color = texture(_MainTex, uv) * 0.28;
    color += (texture(_MainTex, uv + d) + texture(_MainTex, uv - d)) * 0.22;
    color += (texture(_MainTex, uv + d * 2.0) + texture(_MainTex, uv - d * 2.0)) * 0.10;
    color += (texture(_MainTex, uv + d * 3.0) + texture(_MainTex, uv - d * 3.0)) * 0.04;
#else
    color = texture(_MainTex, uv);
#endif
}
#endif
