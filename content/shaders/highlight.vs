// Sprites on screens and in the scene. Their colours are already multiplied by their alpha.
in vec3 vertexPosition;
in vec2 vertexTexCoord;
in vec4 vertexColor;
uniform mat4 viewProjection;
out vec2 uv;
out vec4 paint;

void main() {
    uv = vertexTexCoord;
    paint = vertexColor;
    gl_Position = viewProjection * vec4(vertexPosition, 1.0);
}
