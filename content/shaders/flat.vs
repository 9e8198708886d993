// Marks on the ground, which are drawn without lighting.
in vec3 vertexPosition;
in vec2 vertexTexCoord;
in vec4 vertexColor;
layout(location = 10) in mat4 place;
uniform mat4 viewProjection;
out vec2 uv;
out vec4 paint;

void main() {
    uv = vertexTexCoord;
    paint = vertexColor;
    gl_Position = viewProjection * (place * vec4(vertexPosition, 1.0));
}
