// Draws the objects that the tutorial highlights. MASK: a camera's picture of them, with a rim around it.
// Otherwise: only their shape, in the colour of the rim.
in vec2 uv;
in vec4 paint;
uniform sampler2D picture;
uniform vec4 _MaskColor;
uniform float _Rim;                  // the rim's width, as a fraction of the picture's height
out vec4 color;

void main() {
    vec4 seen = texture(picture, uv);
    vec4 rim = vec4(_MaskColor.rgb, 1.0) * _MaskColor.a;
#ifdef MASK
    vec2 size = vec2(textureSize(picture, 0));
    vec2 d = vec2(size.y / size.x, 1.0) * _Rim;
    vec2 e = d * 0.7071;
    float near = texture(picture, uv + vec2(d.x, 0.0)).a + texture(picture, uv - vec2(d.x, 0.0)).a
        + texture(picture, uv + vec2(0.0, d.y)).a + texture(picture, uv - vec2(0.0, d.y)).a
        + texture(picture, uv + e).a + texture(picture, uv - e).a
        + texture(picture, uv + vec2(e.x, -e.y)).a + texture(picture, uv - vec2(e.x, -e.y)).a;
    color = seen + rim * smoothstep(0.0, 1.6, near) * (1.0 - seen.a);
#else
    // Baked shadows and glows are fainter than this, and aren't part of the shape.
    color = rim * smoothstep(0.55, 0.95, seen.a * paint.a);
#endif
}
