in vec2 uv;
in vec4 paint;
uniform sampler2D picture;
uniform vec4 _Tint = vec4(1.0);
uniform float _Grayscale = 1.0;
out vec4 color;

void main() {
    color = texture(picture, uv) * paint * vec4(_Tint.rgb * _Tint.a, _Tint.a);
#ifdef GRAY
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.30, 0.59, 0.11))), _Grayscale);
#endif
}
