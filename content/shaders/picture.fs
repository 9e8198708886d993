in vec2 uv;
in vec4 paint;
uniform sampler2D picture;
out vec4 color;

void main() {
    color = texture(picture, uv) * paint;
#ifdef GRAY
    color.rgb = vec3(dot(color.rgb, vec3(0.30, 0.59, 0.11)));
#endif
}
