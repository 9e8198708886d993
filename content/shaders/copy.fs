// BLUR: the mean of what lies along a line, the middle counting most.
in vec2 uv;
uniform sampler2D _MainTex;
uniform vec4 _direction;             // one step, in parts of the picture
out vec4 color;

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
