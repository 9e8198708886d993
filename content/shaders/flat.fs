// CHOICE: for the cells under a building. The vertices of a free cell are white, and those of an occupied cell are black.
in vec2 uv;
in vec4 paint;
uniform vec4 _Tint = vec4(1.0);
uniform sampler2D _MainTex;
#ifdef CHOICE
uniform vec4 _UnoccupiedColor;
uniform vec4 _OccupiedColor;
#endif
out vec4 color;

void main() {
#ifdef CHOICE
    color = mix(_OccupiedColor, _UnoccupiedColor, paint.r);
#else
    color = texture(_MainTex, uv) * paint * _Tint;
#endif
}
